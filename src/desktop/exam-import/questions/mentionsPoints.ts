import { halfWidth } from './halfWidth'

const inBrackets =
  /[([（［【〔][^()[\]（）［］【】〔〕]*(?:\d\s*(?:分(?!钟)|['′’]|points?\b|marks?\b)|[一二两三四五六七八九十]分)[^()[\]（）［］【】〔〕]*[)\]）］】〕]/i
/** Not "2分米", "5角2分", "8点15分" or "考了90分". */
const bare = /(?<![\d.]|[角元点时:：考得]了?\s*)\d+(?:\.\d+)?\s*分(?![钟之米贝辨子母球角])/

/** Whether a text says somewhere how much a question counts: "（3分）", "[3分]", "3分", "(3')". */
export const mentionsPoints = (text: string) => [inBrackets, bare].some((sign) => sign.test(halfWidth(text)))
