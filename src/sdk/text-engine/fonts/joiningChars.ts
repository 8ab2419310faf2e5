import { once } from 'lodash-es'

const rightToLeft = '\\p{Script=Arabic}\\p{Script=Hebrew}\\p{Script=Syriac}\\p{Script=Thaana}\\p{Script=Nko}'
const combining = '\\p{M}\\p{Join_Control}\\p{Emoji_Modifier}\\p{Regional_Indicator}'

// The browser takes a while to make such expressions, and few texts need them.
const letterFromRight = once(() => new RegExp(`[${rightToLeft}]`, 'u'))
const letterFromLeft = once(() => new RegExp(`(?![${rightToLeft}])\\p{L}`, 'u'))
const joining = once(() => new RegExp(`[${combining}\\p{Script=Mongolian}\\u1100-\\u11FF${rightToLeft}]`, 'u'))

/** Western letters, ideographs, kana, Hangul and their punctuation. */
const usual = /^[\0-\u02FF\u2010-\u2027\u2030-\u205E\u3000-\u3029\u3030-\u3098\u309B-\u9FFF\uAC00-\uD7A3\uFF00-\uFFEF]/

/**
 * Whether a char looks or stands different beside others: letters that join, marks and signs that combine with the char
 * before them, and the parts of emoji.
 */
export const isJoining = (char: string) => !usual.test(char) && joining().test(char)

/** Whether a char belongs to a script that is read from right to left. */
export const isRightToLeft = (char: string) => !usual.test(char) && letterFromRight().test(char)

/** Whether all of a text is read so, with its spaces and signs. */
export const isRightToLeftText = (text: string) => letterFromRight().test(text) && !letterFromLeft().test(text)
