import { range } from 'lodash-es'
import { activityCreator } from '../../../elements/activity/create/activityCreator'
import { activityItemCreator } from '../../../elements/activity/create/activityItemCreator'
import type { ActivityEditData, EditEntry } from '../../../elements/activity/create/ActivityEditData'
import { skinScale } from '../../../elements/activity/kinds/activityKinds'
import type { ActivityResourceItem, ActivitySetting } from '../../../elements/activity/records/activityRecords'
import { shapePresetTable } from '../../../elements/shape/presets/shapePresets'
import { shapeCreator } from '../../../elements/shape/records/shapeCreator'
import { colorBrushCreator } from '../../../model/brushes'
import type { Rect } from '../../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { RichText } from '../../../text-layer/RichText'
import { richTextSaveInfoCreator } from '../../../text-layer/richTextSaveInfoCreator'
import type { ActivityContent, ActivityForm } from './activityForms'

const foreground = 'rgb(51, 51, 51)'
const centred = (text = '', fontSize = 32) => richTextSaveInfoCreator({ text, fontSize, align: 2, foreground })

const container = ({ id, text }: EditEntry, place: Rect, richText = centred(text, 40)) =>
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

const MIN_FONT_SIZE = 8
const COLUMNS = 4
const ROW_HEIGHT = 80
const CARD_HEIGHT = 67
const CARD_TEXT_WIDTH = 247
const LINE_SPACING = 1.15

/** The largest size in which the lines of the text fit into a card. */
function cardFontSize({ length }: string, scale: number) {
  const fits = (size: number) =>
    Math.ceil((length * size) / CARD_TEXT_WIDTH) * size * LINE_SPACING <= CARD_HEIGHT * scale
  return range(Math.round(32 * scale), MIN_FONT_SIZE, -1).find(fits) ?? MIN_FONT_SIZE
}

/** `scale` makes the cards lower. */
const material = ({ id, text }: EditEntry, index: number, top: number, scale = 1) =>
  activityItemCreator({
    id,
    x: 80 + (index % COLUMNS) * 284,
    y: top + Math.floor(index / COLUMNS) * ROW_HEIGHT * scale,
    height: CARD_HEIGHT * scale,
    text: centred(text, cardFontSize(text ?? '', scale)),
    textVerticalAlignment: 'Center',
    resourceType: 'Material',
    resourceId: 'Material1',
    background: colorBrushCreator('rgb(255, 247, 232)'),
    stroke: colorBrushCreator('rgb(255, 182, 93)'),
    strokeThickness: 2,
    roundRadius: 8,
  })

/** Below it lie the player's tools. */
const ANSWERS_BOTTOM = 630

/** The answers at the bottom of the slide, lower where they would otherwise cover what ends at `above`. */
function atBottom(materials: EditEntry[], above: number) {
  const rows = Math.max(2, Math.ceil(materials.length / COLUMNS))
  const scale = Math.min(1, (ANSWERS_BOTTOM - above) / (rows * ROW_HEIGHT))
  const top = ANSWERS_BOTTOM - rows * ROW_HEIGHT * scale
  return { top, items: materials.map((entry, index) => material(entry, index, top, scale)) }
}

const containersOf = ({ containers = [] }: ActivityEditData) => containers
const materialsOf = ({ containers = [], invalidItems = [] }: ActivityEditData) => [
  ...containers.flatMap(({ materials = [] }) => materials),
  ...invalidItems,
]

const GAP = 40
const WIDTH = 1120

/** Groups are at least so high that they show their names. */
const MIN_GROUP_BOTTOM = 230

const classify = (data: ActivityEditData) => {
  const categories = containersOf(data)
  const answers = atBottom(materialsOf(data), MIN_GROUP_BOTTOM)
  const width = (WIDTH - GAP * (categories.length - 1)) / categories.length
  const height = answers.top - 104
  return [
    ...categories.map((category, index) =>
      container(category, { x: 80 + index * (width + GAP), y: 80, width, height }),
    ),
    ...answers.items,
  ]
}

/** Blanks stand for the answers. */
function textWithGaps({ containers = [] }: ActivityEditData): RichText {
  // The player draws no text that reads as nothing.
  const lines = containers.map(({ materials = [] }) => materials.map(({ text }) => text).join(''))
  const richText = richTextSaveInfoCreator({ text: lines.join('\n'), fontSize: 40, foreground })
  const textLines = richText.textLines.map((line, index) => {
    const run = line.defaultRunProperty!
    const runs = (containers[index].materials ?? []).map(({ type, text }) => ({
      ...run,
      text,
      ...(type === 'FillingItem' && { extensions: [{ _type: 'ActivityCharSaveInfo', underlineLevel: 4 }] }),
    }))
    const isLast = index === lines.length - 1
    return { ...line, textRuns: isLast ? runs : [...runs, { ...run, text: '\r\n' }] }
  })
  return { ...richText, textLines }
}

const matchBox = (index: number): Rect => ({ x: 80, y: 90 + index * 95, width: WIDTH, height: 83 })

/** From the left edge of a match's container to the right edge of its answer, px. */
const ANSWER_RIGHT = WIDTH - 20

/** Small enough to end before the answer. */
const question = (text = '') =>
  richTextSaveInfoCreator({ text, fontSize: Math.min(32, Math.floor(800 / text.length)), foreground })

/** Shows where a match's container takes its answer, a little larger than that. */
function answerFrame({ x, y, height }: Rect): SaveRecord {
  const box = { x: x + ANSWER_RIGHT - 273, y: y + 4, width: 279, height: height - 8 }
  const { path, model } = shapePresetTable.Rectangle
  return {
    ...shapeCreator({
      ...box,
      ...model(box),
      // The slide that takes the frame names itself.
      slideId: '',
      isPath: true,
      path: path!(box.width, box.height),
      fill: 'rgb(255, 255, 255)',
      stroke: 'rgb(157, 192, 245)',
      strokeWidth: 3,
    }),
    isLocked: true,
  }
}

const players = [{ text: '小红' }, { text: '小明' }]

const itemsOf: Record<ActivityForm['key'], (data: ActivityEditData) => SaveRecord[]> = {
  Classify: classify,
  SuperClassify: classify,
  GapFilling: (data) => {
    const height = 50 + 70 * containersOf(data).length
    return [
      container(containersOf(data)[0], { x: 80, y: 100, width: WIDTH, height }, textWithGaps(data)),
      ...atBottom(
        materialsOf(data).filter(({ id }) => id),
        110 + height,
      ).items,
    ]
  },
  TextMatch: (data) => [
    ...containersOf(data).map((entry, index) => ({
      ...container(entry, matchBox(index), question(entry.text)),
      textVerticalAlignment: 'Center',
      textVerticalOffset: 0,
    })),
    ...containersOf(data).map((_, index) => answerFrame(matchBox(index))),
    ...atBottom(materialsOf(data), matchBox(containersOf(data).length).y).items,
  ],
  GroupCompetition: (data) =>
    [...containersOf(data), ...(data.invalidItems ?? [])].map((entry, index) => material(entry, index, 300)),
  Judge: () => players.map((player, index) => material(player, index, 505)),
  Choice: () => players.map((player, index) => material(player, index, 505)),
}

const matchResource: ActivityResourceItem = {
  _type: 'ActivityResourceItem',
  id: 'Container',
  type: 'Container',
  hotspotInfo: { _type: 'HotspotInfo', relativeOffset: ANSWER_RIGHT / skinScale },
}

/** The records of an activity and of its items. */
export function createActivity({ key, name, toData }: ActivityForm, content: ActivityContent) {
  const data: ActivityEditData = { key, ...toData(content) }
  const resources = key === 'TextMatch' ? [matchResource] : []
  const activitySetting: ActivitySetting = { _type: 'ActivitySetting', id: key, key, name, resources }
  const activity = activityCreator({ activitySetting, config: data })
  return { activity, items: itemsOf[key](data) }
}
