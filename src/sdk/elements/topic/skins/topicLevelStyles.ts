/**
 * Holds the starting size, text size and colour of nodes in one table with a row for each kind.
 * New nodes look their row up by name with `getTopicLevelStyle`, existing ones by their depth with
 * `styleOfLevel`.
 */
export enum TopicLevelStyle {
  level0 = 'level0',
  level1 = 'level1',
  level2 = 'level2',
  /** Also for the labels of relation lines. */
  summary = 'summary',
}

/** How a new node starts. */
export interface LevelStyle {
  contentWidth: number
  contentHeight: number
  textWidth: number
  textHeight: number
  fontSize: number
  foreground: string
}

const styles: Record<TopicLevelStyle, LevelStyle> = {
  level0: {
    contentWidth: 185,
    contentHeight: 63,
    textWidth: 124,
    textHeight: 60,
    fontSize: 32,
    foreground: 'rgba(63,84,130,1)',
  },
  level1: {
    contentWidth: 141,
    contentHeight: 43,
    textWidth: 108,
    textHeight: 44,
    fontSize: 27,
    foreground: 'rgba(0,0,0,1)',
  },
  level2: {
    contentWidth: 96,
    contentHeight: 36,
    textWidth: 72,
    textHeight: 42,
    fontSize: 24,
    foreground: 'rgba(51,51,51,1)',
  },
  summary: {
    contentWidth: 74,
    contentHeight: 36,
    textWidth: 48,
    textHeight: 42,
    fontSize: 24,
    foreground: 'rgba(51,51,51,1)',
  },
}

export function getTopicLevelStyle(level: TopicLevelStyle): LevelStyle {
  // Hands out the table's own object, so a caller that changed it would change the style for
  // everyone.
  return styles[level]
}

/** Of a node that is there already. Summaries and labels have no level. */
export function styleOfLevel(level?: number): LevelStyle {
  const { level0, level1, level2, summary } = TopicLevelStyle
  // Level 3 finds nothing in the two-item list and falls to `level2`, as does level 2.
  return styles[level === undefined ? summary : ([level0, level1][level] ?? level2)]
}
