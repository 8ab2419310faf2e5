/*
 * Builds a list of slide records at load, with one builder for each shape of activity. A builder
 * turns short texts into a `Config`, which says what is right, and `Elements`, which lie on the
 * slide; `activitySlide` wraps both. Where items are sorted, matched or put into gaps, the ids in
 * the config must be those of the elements, so both are made from the same input. Boxes and
 * materials stay between x = 56 and x = 1176.
 */
import type { PartRecord } from './makePackage'
import { brush, position, rectangle, richText, shapeElement, type Box } from './slideElements'

interface ItemLook {
  /**
   * Eight digits with the opacity first: `#00FFFFFF` lets everything through, `#FF1764E0` nothing.
   */
  color?: string
  stroke?: string
  /** From the top of the item; in its middle by default. */
  textTop?: number
  align?: 'Left' | 'Center'
}

/**
 * Containers all get the `ResourceId` "Container", which is the id that `textMatchSlide` gives its
 * resource; materials use their own id. `textTop` is compared with undefined, so 0 still means the
 * top and not the middle.
 */
function activityItem(
  kind: 'Container' | 'Material',
  text: PartRecord,
  box: Box,
  { color = '#FFFFF7E8', stroke = '#FFFFB65D', textTop }: ItemLook = {},
): PartRecord {
  return {
    ActivityItem: {
      ...position(box),
      ResourceId: kind === 'Container' ? 'Container' : box.id,
      ResourceType: kind,
      RoundRadius: 12,
      StrokeThickness: 2,
      Stroke: brush(stroke),
      Background: brush(color),
      TextVerticalAlignment: textTop === undefined ? 'Center' : 'Top',
      TextVerticalOffset: textTop ?? 0,
      Text: { RichText: text },
    },
  }
}

/** In rows at the bottom of the slide, above the player's tools. Four in a row are as wide as the boxes above. */
const materials = (texts: Record<string, string>, { top = 444, width = 256, perRow = 4 } = {}) =>
  Object.entries(texts).map(([id, text], index) =>
    activityItem('Material', richText(text, { align: 'Center' }), {
      id,
      x: 56 + (index % perRow) * ((1120 - width) / (perRow - 1)),
      y: top + Math.floor(index / perRow) * 82,
      width,
      height: 67,
    }),
  )

const blue = { color: '#FFE8F1FF', stroke: '#FF1764E0' }

interface Slide {
  name: string
  kind: string
  config: PartRecord
  elements: PartRecord[]
  resources?: PartRecord[]
}

/**
 * The kind goes into both ids and both keys, so the activity and its setting cannot drift apart.
 * Flags are the texts 'True' and 'False', not booleans.
 */
const activitySlide = ({ name, kind, config, elements, resources = [] }: Slide): PartRecord => ({
  SlideName: name,
  TransitionKey: 'SlideTo',
  Duration: 5_000_000,
  Activity: {
    Id: `setting-${kind}`,
    Key: kind,
    IsPlayAudio: 'True',
    Config: config,
    ActivitySetting: { Id: `setting-${kind}`, Index: 0, Key: kind, Name: name, Resources: resources },
  },
  Elements: elements,
})

/**
 * `categories` leads from a category's name to its items, id to text. The name also serves as the
 * id of the container. All items are merged into one record for the materials, so an id must not
 * occur in two categories: the later text would replace the earlier one and a material would be
 * lost.
 */
function classifySlide(name: string, kind: string, categories: Record<string, Record<string, string>>): PartRecord {
  const entries = Object.entries(categories)
  // The boxes share 1120 with gaps of 24: two are (1120 - 24) / 2 = 548 wide and begin at 56 and
  // 628. They end at y = 420, which leaves 24 above the materials.
  const boxWidth = (1120 - (entries.length - 1) * 24) / entries.length
  const boxOf = (index: number) => ({ x: 56 + index * (boxWidth + 24), y: 32, width: boxWidth, height: 388 })
  return activitySlide({
    name,
    kind,
    config: {
      ClassifyConfig: {
        Classifies: entries.map(([category, items]) => ({
          Classify: {
            Id: category,
            Name: category,
            Items: Object.entries(items).map(([Id, Name]) => ({ Item: { Id, Name } })),
          },
        })),
      },
    },
    elements: [
      ...entries.map(([category], index) =>
        activityItem(
          'Container',
          richText(category, { align: 'Center', fontSize: 40 }),
          { id: category, ...boxOf(index) },
          { ...blue, textTop: 24 },
        ),
      ),
      ...materials(Object.assign({}, ...entries.map(([, items]) => items))),
    ],
  })
}

/** In the font of the gaps, the figure is the length of a gap. */
const gapRun = { Text: '4', FontSize: 40, FontFamily: { Source: 'VxFont' } }

/** "[…]" stands for a gap, with the id of its answer. */
function gapFillingSlide(name: string, text: string, answers: Record<string, string>): PartRecord {
  // The group in the pattern keeps the gaps among the pieces: "床前[moon]光" gives "床前", "[moon]" and
  // "光". The filter drops the empty texts that `split` leaves when a gap stands at either end or
  // next to another.
  const pieces = text.split(/(\[.*?\])/).filter(Boolean)
  // The id within the brackets, or undefined for plain text. Empty brackets give an empty id and
  // are therefore treated as plain text.
  const gapOf = (piece: string) => /^\[(.*)\]$/.exec(piece)?.[1]
  // Made without text just for its surroundings: its first line is taken below, keeps its other
  // fields and gets `runs` in place of its own.
  const stem = richText('', { fontSize: 40 })
  const runs = pieces.map((piece) => ({
    TextRun: gapOf(piece) ? gapRun : { Text: piece, FontSize: 40, Foreground: brush('#FF333333'), Opacity: 1 },
  }))
  const [{ TextLine: line }] = stem.TextLines as { TextLine: PartRecord }[]
  // Answers whose id has no gap in the text, such as `sun`, go to `InvalidItems`, yet they lie
  // among the materials like the others. `moon` and `moon2` have the same text but separate ids,
  // so that each gap has its own answer. The fifth answer starts a second row, at y = 444 + 82 =
  // 526.
  return activitySlide({
    name,
    kind: 'GapFilling',
    config: {
      GapFillingConfig: {
        Stem: {
          Id: 'stem',
          Paragraphs: [
            {
              Paragraph: {
                Contents: pieces.map((piece): PartRecord => {
                  const id = gapOf(piece)
                  return id
                    ? { FillingContent: { Items: [{ FillingItem: { Id: id, Name: answers[id] } }] } }
                    : { PlainContent: { Text: piece } }
                }),
              },
            },
          ],
        },
        InvalidItems: Object.entries(answers)
          .filter(([id]) => !text.includes(`[${id}]`))
          .map(([Id, Name]) => ({ FillingItem: { Id, Name } })),
      },
    },
    elements: [
      activityItem(
        'Container',
        { ...stem, Text: text, TextLines: [{ TextLine: { ...line, TextRuns: runs } }] },
        { id: 'stem', x: 56, y: 56, width: 1120, height: 240 },
        { ...blue },
      ),
      ...materials(answers),
    ],
  })
}

/** From the left edge of a container to the right edge of its answer. */
const answerRight = 660
/** What skins call that place, for pictures that are half as large again. */
const slotOffset = answerRight / 0.6680161943319838

/** As wide as the shadow that an answer throws into its slot. */
const answerWidth = 309

/** Shows where a container takes its answer, a little larger than that. The shadow is seen through it. */
const slotFrame = (container: Box) => {
  // Six more than the answer on either side. For a container at x = 276 the answer reaches from
  // 627 to 936 and the frame from 621 to 942.
  const width = answerWidth + 12
  const box = { x: container.x + answerRight + 6 - width, y: container.y + 4, width, height: container.height - 8 }
  return shapeElement('Rectangle', rectangle(box.width, box.height), {
    id: `${container.id}-slot`,
    ...box,
    color: '#00FFFFFF',
    stroke: '#FF9DC0F5',
  })
}

/**
 * There is room for four pairs: a fifth container would end at 24 + 4 * 92 + 82 = 474, past the
 * top of the materials at 444.
 */
function textMatchSlide(name: string, pairs: [container: string, material: string][], wrong: string[]): PartRecord {
  // Ids come from the place in `texts`, so the config and the materials must both go through that
  // list in the same order.
  const materialId = (index: number) => `material-${index}`
  // Below them the player shows the button that checks the answers.
  const boxOf = ([id]: [string, string], index: number) => ({ id, x: 276, y: 24 + index * 92, width: 680, height: 82 })
  // The pairs come first, so that an index below `pairs.length` finds its container in `pairs`,
  // and the wrong answers have none.
  const texts = [...pairs.map(([, material]) => material), ...wrong]
  return activitySlide({
    name,
    kind: 'TextMatch',
    resources: [{ Resource: { Id: 'Container', Type: 'Container', HotspotInfo: { RelativeOffset: slotOffset } } }],
    config: {
      TextMatchConfig: {
        MatchItems: texts.map((MatchText, index) => {
          const MatchId = materialId(index)
          const container = pairs[index]?.[0]
          // A wrong answer has no container and takes its own `MatchId` as `Id`: with three pairs,
          // "纽约" becomes `material-3` and is marked as invalid.
          const fields: PartRecord = container ? { Id: container, Text: container } : { Id: MatchId }
          return { TextMatchItem: { ...fields, MatchId, MatchText, IsInvalid: container ? 'False' : 'True' } }
        }),
      },
    },
    elements: [
      ...pairs.map((pair, index) =>
        activityItem('Container', richText(pair[0], { fontSize: 36 }), boxOf(pair, index), blue),
      ),
      ...pairs.map((pair, index) => slotFrame(boxOf(pair, index))),
      ...materials(Object.fromEntries(texts.map((text, index) => [materialId(index), text])), {
        width: answerWidth,
        perRow: 3,
      }),
    ],
  })
}

/** A page of their own plays the others; while editing, their items lie on the slide. */
const choiceSlide = (name: string, questions: [question: string, ...options: string[]][]): PartRecord =>
  activitySlide({
    name,
    kind: 'Choice',
    config: {
      ChoiceActivityConfig: {
        Interval: 10_000,
        Theme: `${name}\r\n看看谁能获得胜利`,
        // The first option is the right one.
        ChoiceQuestions: questions.map(([question, ...options], number) => ({
          ChoiceQuestion: {
            Title: richText(question, { fontSize: 40 }),
            OptionItems: rotated(options, number).map((option) => ({
              OptionItem: {
                Answer: option === options[0] ? 'True' : 'False',
                Option: richText(option, { fontSize: 40 }),
              },
            })),
          },
        })),
      },
    },
    elements: materials({ Material1: '红队', Material2: '蓝队' }),
  })

/**
 * Moves the right option, which is given first, to another place for each question: by 1, "0 ℃, 10
 * ℃, 100 ℃" becomes "10 ℃, 100 ℃, 0 ℃". `choiceSlide` finds it again by its text, so the options
 * of a question must differ. As a constant this must stand above `activitySlides`, whose building
 * calls it.
 */
const rotated = (texts: string[], by: number) => texts.map((_, index) => texts[(index + by) % texts.length])

/**
 * The statements are keys, so a repeated one would count once, with the later verdict. The two
 * materials are names of players and do not occur in the config.
 */
const judgeSlide = (name: string, statements: Record<string, boolean>): PartRecord =>
  activitySlide({
    name,
    kind: 'Judge',
    config: {
      JudgeConfig: {
        Interval: 7000,
        Theme: `${name}\r\n看谁能第一个到达终点`,
        JudgeItems: Object.entries(statements).map(([Text, isRight]) => ({
          JudgeItem: { Answer: isRight ? 'True' : 'False', Text },
        })),
      },
    },
    elements: materials({ Material1: '小红', Material2: '小明' }),
  })

/**
 * The text of an item is also its id, in the config as on the slide, so no text may occur twice;
 * one in both lists would count as right. With `top` at 280, the fifth item lies in a second row
 * at 362.
 */
const groupCompetitionSlide = (name: string, title: string, right: string[], wrong: string[]): PartRecord =>
  activitySlide({
    name,
    kind: 'GroupCompetition',
    config: {
      GroupCompetitionConfig: {
        InteractiveTheme: title,
        Difficulty: 'Medium',
        Items: [...right, ...wrong].map((Text) => ({
          GroupCompetitionItem: { Id: Text, IsCorrect: right.includes(Text) ? 'True' : 'False', Text },
        })),
      },
    },
    elements: materials(Object.fromEntries([...right, ...wrong].map((text) => [text, text])), { top: 280 }),
  })

/** One activity of each kind. */
export const activitySlides: PartRecord[] = [
  classifySlide('趣味分类', 'Classify', {
    会飞的: { sparrow: '麻雀', bee: '蜜蜂' },
    会游泳的: { goldfish: '金鱼', dolphin: '海豚' },
  }),
  gapFillingSlide('选词填空', '床前[moon]光，疑是地上[frost]。举头望[moon2]，低头思[home]。', {
    moon: '明月',
    frost: '霜',
    moon2: '明月',
    home: '故乡',
    sun: '太阳',
  }),
  textMatchSlide(
    '知识配对',
    [
      ['中国的首都', '北京'],
      ['法国的首都', '巴黎'],
      ['日本的首都', '东京'],
    ],
    ['纽约'],
  ),
  choiceSlide('趣味选择', [
    ['一年有几个季节？', '四个', '三个', '五个'],
    ['水在多少度结冰？', '0 ℃', '10 ℃', '100 ℃'],
    ['哪个图形有三条边？', '三角形', '正方形', '圆'],
  ]),
  judgeSlide('判断对错', { '地球绕着太阳转。': true, '鲸鱼是鱼。': false, '冰比水轻。': true }),
  groupCompetitionSlide('分组竞争', '哪些是水果？', ['苹果', '香蕉', '葡萄'], ['白菜', '土豆']),
  classifySlide('超级分类', 'SuperClassify', {
    加法: { sum1: '和', sum2: '加数' },
    减法: { rest1: '差', rest2: '被减数' },
    乘法: { times1: '积', times2: '因数' },
  }),
]
