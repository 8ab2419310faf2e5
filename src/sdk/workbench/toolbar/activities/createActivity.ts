/*
 * Lays out an activity on a slide. createActivity turns a form's content into ActivityEditData,
 * makes the activity record from it and lets the entry of itemsOf for the form's key make the
 * items. Containers come from `container`, cards from `material`. Except in contests and the group
 * competition, cards stand on a fixed bottom line, and atBottom lowers them, down to a smallest
 * scale, to leave room for what lies above. Texts get the largest size that fits their box by the
 * estimate of fittingFontSize.
 */
import { clamp, range } from 'lodash-es'
import { activityCreator } from '../../../elements/activity/create/activityCreator'
import { activityItemCreator } from '../../../elements/activity/create/activityItemCreator'
import type { ActivityEditData, EditEntry } from '../../../elements/activity/create/ActivityEditData'
import { gapBaseFontSize, skinScale } from '../../../elements/activity/kinds/activityKinds'
import type { ActivityResourceItem, ActivitySetting } from '../../../elements/activity/records/activityRecords'
import { shapePresetTable } from '../../../elements/shape/presets/shapePresets'
import { shapeCreator } from '../../../elements/shape/records/shapeCreator'
import { colorBrushCreator } from '../../../model/brushes'
import type { Rect, Size } from '../../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { richTextSaveInfoCreator } from '../../../text-layer/richTextSaveInfoCreator'
import type { ActivityContent, ActivityForm } from './activityForms'
import { fittingFontSize } from './fittingFontSize'
import { gapTextHeight, textWithGaps } from './gapText'

const foreground = 'rgb(51, 51, 51)'
const centred = (text = '', fontSize = 32) => richTextSaveInfoCreator({ text, fontSize, align: 2, foreground })

const PADDING = 10

/**
 * The default text is worked out from the place at each call. Gap and match activities hand in
 * their own text, which skips nameOfGroup.
 */
const container = ({ id, text }: EditEntry, place: Rect, richText = nameOfGroup(text, place)) =>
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

/**
 * The extra 16 is the container's textVerticalOffset, which takes from the height that is left for
 * the name.
 */
const nameOfGroup = (text: string | undefined, { width, height }: Rect) =>
  centred(text, fittingFontSize(text, { width: width - 2 * PADDING, height: height - 2 * PADDING - 16 }, 40))

const COLUMNS = 4
const ROW_HEIGHT = 80
const CARD: Size = { width: 267, height: 67 }

/** `scale` makes the cards lower. */
function material({ id, text }: EditEntry, index: number, top: number, scale = 1, width = CARD.width) {
  const height = CARD.height * scale
  const textSize = { width: width - 2 * PADDING, height }
  // Rounding keeps the font sizes that are tried whole. At scale 0.2 the largest would be 6, and
  // fittingFontSize then gives its smallest, 8.
  return activityItemCreator({
    id,
    x: 80 + (index % COLUMNS) * 284,
    y: top + Math.floor(index / COLUMNS) * ROW_HEIGHT * scale,
    width,
    height,
    text: centred(text, fittingFontSize(text, textSize, Math.round(32 * scale))),
    textVerticalAlignment: 'Center',
    resourceType: 'Material',
    resourceId: 'Material1',
    background: colorBrushCreator('rgb(255, 247, 232)'),
    stroke: colorBrushCreator('rgb(255, 182, 93)'),
    strokeThickness: 2,
    roundRadius: 8,
  })
}

/** Below it lie the player's tools. */
const ANSWERS_BOTTOM = 630

/** Lower cards couldn't be read. */
const MIN_SCALE = 0.2

/**
 * Two rows are reserved even for few cards: up to 8 give 160, while 24 give 480.
 */
const answersHeight = (count: number) => Math.max(2, Math.ceil(count / COLUMNS)) * ROW_HEIGHT

/** The answers at the bottom of the slide, lower where they would otherwise cover what ends at `above`. */
function atBottom(materials: EditEntry[], above: number, largest = 1, width = CARD.width) {
  const height = answersHeight(materials.length)
  // 24 cards below 230 need 480 px and have 400, so the scale is 0.83 and `top` 230. Eight need
  // 160, so 2.5 is cut to `largest`, here 1, and `top` is 630 - 160 = 470.
  const scale = clamp((ANSWERS_BOTTOM - above) / height, MIN_SCALE, largest)
  const top = ANSWERS_BOTTOM - height * scale
  return { top, items: materials.map((entry, index) => material(entry, index, top, scale, width)) }
}

const containersOf = ({ containers = [] }: ActivityEditData) => containers
/**
 * The containers' answers come first and the extra ones last. A card's place follows from its
 * index in this list, so the order shows on the slide.
 */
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
  // Groups start at 80 and end 24 above the cards, hence 104. With the cards at 230 that leaves a
  // height of 126.
  const height = answers.top - 104
  return [
    ...categories.map((category, index) =>
      container(category, { x: 80 + index * (width + GAP), y: 80, width, height }),
    ),
    ...answers.items,
  ]
}

/** The letters become smaller until there is room for the answers, which become smaller with the blanks. */
function gapFilling(data: ActivityEditData) {
  const sentences = containersOf(data)
  // Materials without an id get no card, though they are still written in the sentences.
  const answers = materialsOf(data).filter(({ id }) => id)
  const place = { x: 80, y: 80, width: WIDTH }
  const heightFor = (scale: number) => 40 + gapTextHeight(sentences, WIDTH - 2 * PADDING, gapBaseFontSize * scale)
  const endFor = (scale: number) => place.y + heightFor(scale) + 24 + answersHeight(answers.length) * scale
  // With a base of 40 this tries 40, 38 and so on down to 16, as range leaves out its end. Smaller
  // letters also put more on a line, so the height is measured anew for each size.
  const scales = range(gapBaseFontSize, 14, -2).map((fontSize) => fontSize / gapBaseFontSize)
  const scale = scales.find((each) => endFor(each) <= ANSWERS_BOTTOM) ?? scales.at(-1)!
  const height = heightFor(scale)
  // All sentences share one container, which takes the id of the first, so there must be at least
  // one. `scale` is also the upper limit for the cards, which keeps them in step with the blanks.
  return [
    container(sentences[0], { ...place, height }, textWithGaps(sentences, gapBaseFontSize * scale, foreground)),
    ...atBottom(answers, place.y + height + 24, scale, CARD.width * scale).items,
  ]
}

/** Its answer lies beside it. */
const matchBox = (index: number): Rect => ({ x: 80, y: 90 + index * 95, width: 800, height: 83 })

/** From the left edge of a match's container to the right edge of its answer, px. */
const ANSWER_RIGHT = WIDTH - 7

function question(text: string | undefined, { width, height }: Rect) {
  const fontSize = fittingFontSize(text, { width: width - 2 * PADDING, height: height - PADDING }, 32)
  return richTextSaveInfoCreator({ text, fontSize, foreground })
}

/** Shows where a match's container takes its answer, a little larger than that. */
function answerFrame({ x, y, height }: Rect): SaveRecord {
  // For a box at x 80 this spans 920 to 1199: beside the box, which ends at 880, and 6 px past
  // ANSWER_RIGHT.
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
  GapFilling: gapFilling,
  // matchBox of the count is the place after the last pair: with four pairs its y is 470, where
  // the room for the cards begins. The two alignment fields must follow the spread to win over
  // those of `container`.
  TextMatch: (data) => [
    ...containersOf(data).map((_, index) => answerFrame(matchBox(index))),
    ...containersOf(data).map((entry, index) => ({
      ...container(entry, matchBox(index), question(entry.text, matchBox(index))),
      textVerticalAlignment: 'Center',
      textVerticalOffset: 0,
    })),
    ...atBottom(materialsOf(data), matchBox(containersOf(data).length).y).items,
  ],
  // Here the containers themselves become cards, from 300 downwards. Up to 16 keep their full
  // height; 17 to 20 need 400 px, so the scale is 330 / 400 = 0.825.
  GroupCompetition: (data) => {
    const options = [...containersOf(data), ...(data.invalidItems ?? [])]
    const scale = Math.min(1, (ANSWERS_BOTTOM - 300) / answersHeight(options.length))
    return options.map((entry, index) => material(entry, index, 300, scale))
  },
  // The questions stay in the activity's config; just the two players get cards.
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
  // toData runs once, and the activity and its items share the result, so their entries and order
  // can't differ.
  const data: ActivityEditData = { key, ...toData(content) }
  const resources = key === 'TextMatch' ? [matchResource] : []
  const activitySetting: ActivitySetting = { _type: 'ActivitySetting', id: key, key, name, resources }
  const activity = activityCreator({ activitySetting, config: data })
  return { activity, items: itemsOf[key](data) }
}
