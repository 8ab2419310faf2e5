import { activityCreator } from '../../elements/activity/create/activityCreator'
import { activityItemCreator } from '../../elements/activity/create/activityItemCreator'
import type { ActivityEditData, EditEntry } from '../../elements/activity/create/ActivityEditData'
import { skinScale } from '../../elements/activity/kinds/activityKinds'
import type { ActivityResourceItem, ActivitySetting } from '../../elements/activity/records/activityRecords'
import { colorBrushCreator } from '../../model/brushes'
import type { Rect } from '../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { RichText } from '../../text-layer/RichText'
import { richTextSaveInfoCreator } from '../../text-layer/richTextSaveInfoCreator'

interface SampleActivity {
  name: string
  data: ActivityEditData
  itemsOf(data: ActivityEditData): SaveRecord[]
  /** From the left edge of a container to the right edge of its answer, px. */
  answerRight?: number
}

const centred = (text = '') => richTextSaveInfoCreator({ text, fontSize: 32, align: 2, foreground: 'rgb(51, 51, 51)' })

const container = ({ id, text }: EditEntry, place: Rect, richText = centred(text)) =>
  activityItemCreator({
    id,
    ...place,
    text: richText,
    textVerticalAlignment: 'Top',
    textVerticalOffset: 16,
    resourceType: 'Container',
    resourceId: 'Container',
    background: colorBrushCreator('rgb(232, 241, 255)'),
    stroke: colorBrushCreator('rgb(23, 100, 224)'),
    strokeThickness: 2,
    roundRadius: 12,
  })

const material = ({ id, text }: EditEntry, index: number, y = 505) =>
  activityItemCreator({
    id,
    x: 80 + (index % 4) * 284,
    y: y + Math.floor(index / 4) * 80,
    text: centred(text),
    textVerticalAlignment: 'Center',
    resourceType: 'Material',
    resourceId: 'Material1',
    background: colorBrushCreator('rgb(255, 247, 232)'),
    stroke: colorBrushCreator('rgb(255, 182, 93)'),
    strokeThickness: 2,
    roundRadius: 8,
  })

const containersOf = ({ containers = [] }: ActivityEditData) => containers
const materialsOf = ({ containers = [], invalidItems = [] }: ActivityEditData) => [
  ...containers.flatMap(({ materials = [] }) => materials),
  ...invalidItems,
]

const animals = {
  containers: [
    { text: '会飞的', materials: [{ text: '麻雀' }, { text: '蜜蜂' }] },
    { text: '会游泳的', materials: [{ text: '金鱼' }, { text: '海豚' }] },
  ],
}

const classify = (data: ActivityEditData) => [
  ...containersOf(data).map((category, index) =>
    container(category, { x: 80 + index * 580, y: 80, width: 540, height: 420 }),
  ),
  ...materialsOf(data).map((entry, index) => material(entry, index)),
]

/** Blanks stand for the answers. */
function textWithGaps({ containers = [] }: ActivityEditData): RichText {
  // The player draws no text that reads as nothing.
  const lines = containers.map(({ materials = [] }) => materials.map(({ text }) => text).join(''))
  const richText = richTextSaveInfoCreator({ text: lines.join('\n'), fontSize: 40 })
  const textLines = richText.textLines.map((line, index) => ({
    ...line,
    textRuns: (containers[index].materials ?? []).map(({ type, text }) => ({
      ...line.defaultRunProperty!,
      text,
      ...(type === 'FillingItem' && { extensions: [{ _type: 'ActivityCharSaveInfo', underlineLevel: 4 }] }),
    })),
  }))
  return { ...richText, textLines }
}

const choiceOrStatement = (text: string, isRight: boolean) => ({ text, type: isRight })

export const sampleActivities: SampleActivity[] = [
  { name: '趣味分类', data: { key: 'Classify', ...animals }, itemsOf: classify },
  { name: '超级分类', data: { key: 'SuperClassify', ...animals }, itemsOf: classify },
  {
    name: '选词填空',
    data: {
      key: 'GapFilling',
      containers: [
        {
          materials: [
            { text: '床前' },
            { text: '明月', type: 'FillingItem' },
            { text: '光，疑是地上' },
            { text: '霜', type: 'FillingItem' },
            { text: '。' },
          ],
        },
      ],
      invalidItems: [{ text: '太阳' }],
    },
    itemsOf: (data) => [
      container(containersOf(data)[0], { x: 80, y: 160, width: 1120, height: 120 }, textWithGaps(data)),
      ...materialsOf(data)
        .filter(({ id }) => id)
        .map((entry, index) => material(entry, index)),
    ],
  },
  {
    name: '知识配对',
    data: {
      key: 'TextMatch',
      containers: [
        { text: '中国', materials: [{ text: '北京' }] },
        { text: '法国', materials: [{ text: '巴黎' }] },
      ],
      invalidItems: [{ text: '纽约' }],
    },
    itemsOf: (data) => [
      ...containersOf(data).map((entry, index) =>
        container(
          entry,
          { x: 80, y: 100 + index * 110, width: 700, height: 83 },
          richTextSaveInfoCreator({ text: entry.text ?? '', fontSize: 32 }),
        ),
      ),
      ...materialsOf(data).map((entry, index) => material(entry, index)),
    ],
    answerRight: 690,
  },
  {
    name: '分组竞争',
    data: {
      key: 'GroupCompetition',
      containers: [{ text: '苹果' }, { text: '香蕉' }],
      invalidItems: [{ text: '白菜' }, { text: '土豆' }],
      config: { title: '哪些是水果？', difficulty: 1 },
    },
    itemsOf: (data) => [...containersOf(data), ...materialsOf(data)].map((entry, index) => material(entry, index, 300)),
  },
  {
    name: '判断对错',
    data: {
      key: 'Judge',
      containers: [
        { materials: [choiceOrStatement('地球绕着太阳转。', true), choiceOrStatement('鲸鱼是鱼。', false)] },
      ],
    },
    itemsOf: () => [{ text: '小红' }, { text: '小明' }].map((player, index) => material(player, index)),
  },
  {
    name: '趣味选择',
    data: {
      key: 'Choice',
      containers: [
        { text: '一年有几个季节？', materials: [choiceOrStatement('四个', true), choiceOrStatement('五个', false)] },
      ],
      config: { interval: 10000 },
    },
    itemsOf: () => [{ text: '小红' }, { text: '小明' }].map((player, index) => material(player, index)),
  },
]

const containerResource = (answerRight: number): ActivityResourceItem => ({
  _type: 'ActivityResourceItem',
  id: 'Container',
  type: 'Container',
  hotspotInfo: { _type: 'HotspotInfo', relativeOffset: answerRight / skinScale },
})

/** The records of an activity and of its items. */
export function createSampleActivity({ name, data, itemsOf, answerRight }: SampleActivity) {
  const copy = structuredClone(data)
  const { key } = data
  const resources = answerRight ? [containerResource(answerRight)] : []
  const activitySetting: ActivitySetting = { _type: 'ActivitySetting', id: key, key, name, resources }
  const activity = activityCreator({ activitySetting, config: copy })
  return { activity, items: itemsOf(copy) }
}
