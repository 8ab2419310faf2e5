const rightToLeft = '\\p{Script=Arabic}\\p{Script=Hebrew}\\p{Script=Syriac}\\p{Script=Thaana}\\p{Script=Nko}'

/** Of scripts that are read from right to left. */
export const isRightToLeft = (text: string) => rightToLeftLetter.test(text)
const rightToLeftLetter = new RegExp(`[${rightToLeft}]`, 'u')

/** Whether a text as a whole is read from right to left, with its spaces and signs. */
export const isRightToLeftText = (text: string) => isRightToLeft(text) && !otherLetter.test(text)
const otherLetter = new RegExp(`(?![${rightToLeft}])\\p{L}`, 'u')

/**
 * Whether a char looks or stands different beside others: letters that join, marks and signs that combine with the char
 * before them, and the parts of emoji.
 */
export const isJoining = (char: string) => joining.test(char)
const joining = new RegExp(
  `[\\p{M}\\p{Join_Control}\\p{Emoji_Modifier}\\p{Regional_Indicator}\\p{Script=Mongolian}\\u1100-\\u11FF${rightToLeft}]`,
  'u',
)
