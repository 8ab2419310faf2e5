export const minOptions = 2
export const maxOptions = 8
export const defaultOptions = 4

/** "A" and the letters after it. */
export const optionLetters = (count: number) =>
  Array.from({ length: count }, (_, index) => String.fromCharCode('A'.charCodeAt(0) + index))
