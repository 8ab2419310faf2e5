const allHanzi = /^\p{Unified_Ideograph}+$/u
const otherCharacters = /\P{Unified_Ideograph}/gu

export const isAllHanzi = (text: string) => allHanzi.test(text)

export const keepHanzi = (text: string) => text.replace(otherCharacters, '')

/** Asks for an empty cell. */
export const isBlankInput = (text: string) => text === ' '
