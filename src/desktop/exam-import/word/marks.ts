/**
 * Stand in a line for what plain text can't hold, where it was. No document has these characters in its text. A formula or
 * a table is followed by its text, an emphasis by what comes next.
 */
export const pictureMark = '\u0001'
export const formulaMark = '\u0002'
export const tableMark = '\u0003'
export const noteMark = '\u0004'
export const emphasisMark = '\u0005'
export const struckMark = '\u0006'
/** Those that only tell how the text before them looks. */
export const lookMarks = new RegExp(`[${emphasisMark}${struckMark}]`, 'g')
