import { shuffle } from 'lodash-es'
import type { ActivityEditData, EditContainer } from '../../../elements/activity/create/ActivityEditData'
import type { ChoiceQuestion } from '../../../elements/activity/records/activityRecords'

/** A question, a group or a sentence, as it is written in the dialog. */
export interface FormRow {
  text: string
  right: string[]
  wrong: string[]
  /** What is to be corrected. */
  question?: ChoiceQuestion
}

export interface ActivityContent {
  rows: FormRow[]
  /** Answers that belong nowhere. */
  extras: string[]
}

export interface ActivityForm {
  /** The other kinds have no editor. */
  key: Exclude<ActivityEditData['key'], 'BallSpelling' | 'MemoryCard' | 'Sorting'>
  name: string
  /** Captions of what each row has. */
  row: { text?: string; right?: string; wrong?: string }
  /** How many rows there may be, and what one is called. */
  rows: { min: number; max: number; unit: string }
  /** One answer only. */
  isOneRight?: boolean
  /** The answers may have commas in them. Those of other kinds are words, and commas part them. */
  hasSentences?: boolean
  extras?: string
  sample: ActivityContent
  toData(content: ActivityContent): Omit<ActivityEditData, 'key'>
}

const row = (text: string, right: string[] = [], wrong: string[] = []): FormRow => ({ text, right, wrong })
const entries = (texts: string[]) => texts.map((text) => ({ text }))
/** Mixed, as the game shows them in this order. */
const judged = ({ right, wrong }: FormRow) =>
  shuffle([...right.map((text) => ({ text, type: true })), ...wrong.map((text) => ({ text, type: false }))])

const groups = {
  row: { text: '分类', right: '属于这一类' },
  rows: { min: 2, max: 4, unit: '分类' },
  sample: { rows: [row('会飞的', ['麻雀', '蜜蜂']), row('会游泳的', ['金鱼', '海豚'])], extras: [] },
  toData: ({ rows }: ActivityContent) => ({
    containers: rows.map(({ text, right }) => ({ text, materials: entries(right) })),
  }),
}

/** "床前[明月]光" has one gap. Brackets of Chinese texts count too. */
function withGaps(text: string): EditContainer {
  const parts = text.split(/[[［【](.*?)[\]］】]/)
  const materials = parts.map((part, index) => ({ text: part, ...(index % 2 === 1 && { type: 'FillingItem' }) }))
  return { materials: materials.filter((part) => part.text) }
}

export const activityForms: ActivityForm[] = [
  { key: 'Classify', name: '趣味分类', ...groups },
  { key: 'SuperClassify', name: '超级分类', ...groups },
  {
    key: 'GapFilling',
    name: '选词填空',
    row: { text: '句子，要填的词写在 [ ] 里' },
    rows: { min: 1, max: 4, unit: '句子' },
    extras: '干扰词',
    sample: { rows: [row('床前[明月]光，疑是地上[霜]。')], extras: ['太阳'] },
    toData: ({ rows, extras }) => ({
      containers: rows.map(({ text }) => withGaps(text)),
      invalidItems: entries(extras),
    }),
  },
  {
    key: 'TextMatch',
    name: '知识配对',
    row: { text: '题目', right: '答案' },
    rows: { min: 1, max: 4, unit: '题目' },
    isOneRight: true,
    extras: '干扰项',
    sample: { rows: [row('中国', ['北京']), row('法国', ['巴黎'])], extras: ['纽约'] },
    toData: ({ rows, extras }) => ({
      containers: rows.map(({ text, right }) => ({ text, materials: entries(right) })),
      invalidItems: entries(extras),
    }),
  },
  {
    key: 'GroupCompetition',
    name: '分组竞争',
    row: { text: '题目', right: '正确的', wrong: '错误的' },
    rows: { min: 1, max: 1, unit: '题目' },
    sample: { rows: [row('哪些是水果？', ['苹果', '香蕉'], ['白菜', '土豆'])], extras: [] },
    toData: ({ rows: [{ text, right, wrong }] }) => ({
      containers: entries(right),
      invalidItems: entries(wrong),
      config: { title: text, difficulty: 1 },
    }),
  },
  {
    key: 'Judge',
    name: '判断对错',
    row: { right: '对的说法', wrong: '错的说法' },
    rows: { min: 1, max: 1, unit: '说法' },
    hasSentences: true,
    sample: { rows: [row('', ['地球绕着太阳转。'], ['鲸鱼是鱼。'])], extras: [] },
    toData: ({ rows }) => ({ containers: rows.map((statements) => ({ materials: judged(statements) })) }),
  },
  {
    key: 'Choice',
    name: '趣味选择',
    row: { text: '题目', right: '正确选项', wrong: '其他选项' },
    rows: { min: 1, max: 10, unit: '题目' },
    isOneRight: true,
    hasSentences: true,
    sample: { rows: [row('一年有几个季节？', ['四个'], ['五个'])], extras: [] },
    toData: ({ rows }) => ({
      containers: rows.map((question) => ({ text: question.text, materials: judged(question) })),
      config: { interval: 10_000 },
    }),
  },
]

/** What is missing or too much, as a sentence; nothing once the activity can be played. */
export function missingIn({ key, row: captions, rows: { unit }, toData }: ActivityForm, content: ActivityContent) {
  for (const [index, { text, right, wrong }] of content.rows.entries()) {
    const place = content.rows.length > 1 ? `第 ${index + 1} 个${unit}` : unit
    if (captions.text && !text.trim()) return `${place}还没有文字。`
    if (captions.right && right.length + (key === 'Judge' ? wrong.length : 0) === 0)
      return `${place}还没有填“${captions.right}”。`
    if (key === 'Choice' && wrong.length === 0) return `${place}至少要有两个选项。`
    // The game has no room for more, and might leave out the right one.
    if (key === 'Choice' && right.length + wrong.length > 4) return `${place}最多只能有四个选项。`
  }
  const parts = toData(content).containers?.flatMap(({ materials = [] }) => materials)
  return key === 'GapFilling' && !parts?.some(({ type }) => type) ? '请用 [ ] 标出要填的词。' : undefined
}
