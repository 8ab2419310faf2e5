/** The tool page's name for a unit of the teacher's own words. */
const OWN_WORDS = '自定义词语'

/** One unit gives its whole title; several give what stands before the first dot, such as "Unit 1". */
export function buildDictationTitle(unitTitles: string[]): string {
  if (unitTitles.length === 1) return unitTitles[0]
  return unitTitles
    .filter((title) => title !== OWN_WORDS)
    .map((title) => title.split('.')[0])
    .join('/')
}

export function buildChineseDictationTitle(unitTitles: string[]): string {
  return unitTitles.join('/')
}
