export const marker = /^【(答案|分值|判断题|单选题|多选题)】(.*)$/s
export const explanation = /^【(?:答案)?(?:解析|详解|分析|解答|点评|点拨|点睛|考点|知识点|难度|思路)[^】]*】/

const betweenMarkers = /(?=【(?:答案|分值|判断题|单选题|多选题|解析|详解)】)|(?<=【(?:判断题|单选题|多选题)】)/

/** Markers may share a line with others: "D. 丁 【答案】B 【分值】5". */
export const splitMarkers = (line: string) =>
  line
    .split(betweenMarkers)
    .map((part) => part.trim())
    .filter(Boolean)
