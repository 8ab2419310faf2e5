const rowHeightPx = 88
const classesInRow = 5

/** Height of so many classes in rows of five. */
export const measureClassRows = (count: number) => rowHeightPx * Math.ceil(count / classesInRow)
