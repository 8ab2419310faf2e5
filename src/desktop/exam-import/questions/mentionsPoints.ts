import { halfWidth } from './halfWidth'

const inBrackets =
  /[([（［【〔][^()[\]（）［］【】〔〕]*(?:\d\s*(?:分(?!钟)|['′’]|points?\b|marks?\b)|[一二两三四五六七八九十]分)[^()[\]（）［］【】〔〕]*[)\]）］】〕]/i
/** Not "2分米", "5角2分", "8点15分" or "考了90分". */
const bare = /(?<!\d\.?|\d\s*[角元点时:：]\s*|[考得]了?\s*)\d+(?:\.\d+)?\s*分(?![钟之米贝辨子母球角])/
const labelled = /(?:分值[\s】\])）:：为是]*|分数[】\])）:：]\s*)\d/
const inWords = /(?:^|[\s）):：题空共])[一二两三四五六七八九十]+分(?:$|[\s，。；,.;])/

const signs = [inBrackets, bare, labelled, inWords]

/** "D. 丁（3分）", but not the last of options such as "1分". */
export const isLastScored = (options: string[]) =>
  signs.some((sign) => {
    const isScored = options.map((text) => sign.test(halfWidth(text)))
    return isScored.at(-1) && isScored.includes(false)
  })

/** Whether a text says somewhere how much a question counts: "（3分）", "[3分]", "3分", "(3')". */
export const mentionsPoints = (text: string) => signs.some((sign) => sign.test(halfWidth(text)))
