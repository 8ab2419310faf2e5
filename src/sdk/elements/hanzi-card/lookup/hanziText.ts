const otherCharacters = /\P{Unified_Ideograph}/gu

export const keepHanzi = (text: string) => text.replace(otherCharacters, '')

/** Asks for an empty cell. */
export const isBlankInput = (text: string) => text === ' '
