/*
 * Checks that activities and their items survive being opened and saved. Each test builds stored
 * nodes, sends them through reopen, which parses a slide, makes models of its records and writes
 * the slide again, and compares the outcome with what went in. Activities must come back whole,
 * including kinds and fields that no parser knows. For items the tests also pin down what is
 * dropped, what is filled in and how the text behind a formula gets its look.
 */
import { expect, test } from 'vitest'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { IModelService } from '../../../kernel/ids/IModelService'
import { ISaveInfoService, type ParseService } from '../../../kernel/ids/ISaveInfoService'
import { SlideSaveInfoParser } from '../../../save-info/document/SlideSaveInfoParser'
import type { StoredNode } from '../../../save-info/unknownFields'
import { registerSaveInfoParsers } from '../../../startup/registerSaveInfoParsers'
import { testKernel } from '../../../testing/testKernel'
import { ActivityComponent } from '../ActivityComponent'
import { ActivityItemComponent } from '../item/ActivityItemComponent'

/** Reads a slide as the file has it, makes models of what is on it, and writes those. */
function reopen({ Activity, items = [] }: { Activity?: unknown; items?: StoredNode[] }) {
  const { get } = testKernel({ components: [ActivityComponent, ActivityItemComponent] })
  registerSaveInfoParsers()
  const referenceManager = { getReferenceById: () => undefined }
  const options = { parseService: { saveInfo: get(ISaveInfoService), referenceManager } as unknown as ParseService }
  const Elements = items.map((item) => ({ ActivityItem: item }))
  // The parser gets a copy, so the nodes of a test stay fit to be compared with the result even if
  // reading were to change its input.
  const stored = structuredClone({ Slide: { Id: 's1', Width: 1280, Height: 720, Elements, Activity } })
  const slide = SlideSaveInfoParser.parse(stored, options)
  const saved = (records: SaveRecord[]) =>
    records.map((record, index) => {
      // Type and position make the id distinct within a list: the first activity becomes
      // Activity-0.
      const id = `${record._type}-${index}`
      get(IModelService).createModelByData(id, record)
      // What is saved comes from the data of the model and not from the parsed record, so a field
      // that the model loses is noticed too.
      return get(IModelService).getModelSync(id)!.data.toSaveInfo()
    })
  const { extensions, elements } = slide
  const written = SlideSaveInfoParser.deparse(
    { ...slide, extensions: saved(extensions), elements: saved(elements) },
    options,
  ).Slide as StoredNode
  // The extensions are returned as they were parsed, while the activity and the items are taken
  // from the written slide.
  return {
    extensions: extensions as SaveRecord[],
    activity: written.Activity,
    // Without fields that say nothing.
    items: JSON.parse(JSON.stringify(written.Elements)).map(({ ActivityItem }: StoredNode) => ActivityItem),
  }
}

/**
 * The position of a path becomes its index: pictures('a.png', 'b.png') gives the indexes 0 and 1.
 */
const pictures = (...paths: string[]) =>
  paths.map((Path, Index) => ({ ActivityResourceItemExtension: { Index, Path, Source: 'app://skins/a.png' } }))
/**
 * Each value is 1 because the parsers fall back to 0; a field that got lost could not pass for one
 * that was kept.
 */
const play = {
  DeuceDuration: 1,
  DeuceRepeat: 1,
  InterplayDuration: 1,
  InterplayRepeat: 1,
  MovePixel: 1,
  Play1AttackedDuration: 1,
  Play1AttackedRepeat: 1,
  Play1AttackingDuration: 1,
  Play1AttackingRepeat: 1,
  Play2AttackedDuration: 1,
  Play2AttackedRepeat: 1,
  Play2AttackingDuration: 1,
  Play2AttackingRepeat: 1,
}
const question = {
  DeuceDuration: 1,
  DeuceRepeat: 1,
  MovePixel: 1,
  Play1AdvantageDuration: 1,
  Play1AdvantageRepeat: 1,
  Play2AdvantageDuration: 1,
  Play2AdvantageRepeat: 1,
}
/**
 * Stored once as a SuperClassifyResource and once as a Resource, to cover both wrappers. The index
 * 2 of the head image differs from its fallback of 1.
 */
const resource = {
  Id: 'Container',
  Type: 'Container',
  Content: { FontSize: 30, VerticalAlignment: 'Top', VerticalOffset: 4, HorizontalOffset: 0 },
  Path: 'a.png',
  Fill: { ColorBrush: '#ff102030' },
  HotspotInfo: { RelativeOffset: 12 },
  JudgeRole: { Name: '小红', HeadImage: { Index: 2, Path: 'head.png' }, RunResources: pictures('run.png') },
}
/**
 * Truth values are stored as the words True and False.
 */
const flags = { CanClone: 'False', HasMask: 'False', IsLocked: 'False' }
const formula = {
  MathFormula: { Id: 'f1', MathML: '<math/>', Width: 10, Foreground: { ColorBrush: '#ff102030' }, ...flags },
}
/**
 * The extra fields come last, so they can add to the common ones or replace them.
 */
const setting = (Key: string, fields: StoredNode = {}) => ({ Id: 'skin', Index: 2, Key, Name: '海底', ...fields })

// Each row has the key, the configuration and the setting. The fields called Newer inside known
// kinds check that unknown fields are kept beside known ones. The last two rows use a kind that
// has no parser, with and without a configuration.
for (const [key, Config, ActivitySetting] of [
  [
    'SuperClassify',
    {
      ClassifyConfig: {
        Classifies: [
          { Classify: { Id: 'c1', Name: '鸟', Items: [{ Item: { Id: 'm1', Name: '麻雀' } }] } },
          { Classify: { Id: 'c2', Name: '鱼', Items: [] } },
        ],
        ClassifyActivityMode: 'Fighting',
      },
    },
    setting('SuperClassify', { Resources: [{ SuperClassifyResource: resource }] }),
  ],
  [
    'GapFilling',
    {
      GapFillingConfig: {
        Stem: {
          Id: 'c1',
          Paragraphs: [
            {
              Paragraph: {
                Contents: [
                  { PlainContent: { Text: '床前' } },
                  { FillingContent: { Items: [{ FillingItem: { Name: '明月', Id: 'm1' } }], TieNumber: 1 } },
                ],
              },
            },
          ],
        },
        InvalidItems: [{ FillingItem: { Name: '太阳', Id: 'm2' } }],
      },
    },
    setting('GapFilling', { Resources: [{ Resource: resource }], Newer: { Film: 'kept' } }),
  ],
  [
    'TextMatch',
    {
      TextMatchConfig: {
        MatchItems: [{ TextMatchItem: { Id: 'c1', MatchId: 'm1', MatchText: '北京', IsInvalid: 'False' } }],
      },
    },
    setting('TextMatch'),
  ],
  [
    'Judge',
    {
      JudgeConfig: {
        Interval: 7000,
        Theme: '赛跑',
        JudgeItems: [{ JudgeItem: { Answer: 'True', Text: '公式1', Contents: [formula] } }],
        Newer: 'kept',
      },
    },
    setting('Judge', { JudgeResourcesExtension: { RunWayResources: [{ JudgeRole: { Name: '小明' } }] } }),
  ],
  [
    'Choice',
    {
      ChoiceActivityConfig: {
        ChoiceQuestions: [
          {
            ChoiceQuestion: {
              OptionItems: [{ OptionItem: { Answer: 'True', Option: { Text: '四个' } } }],
              Title: { Text: '一年有几个季节？' },
            },
          },
        ],
        Interval: 10000,
        Theme: '比赛',
      },
    },
    setting('Choice', {
      ChoiceResourcesExtension: {
        Play1Resources: pictures('a.png', 'b.png'),
        PlayedAnimation: play,
        PlayingAnimation: play,
        QuestionedAnimation: question,
      },
    }),
  ],
  ['Newer', { NewerConfig: { Film: 'id://r1' } }, { Key: 'Newer', Thumbnail: 'id://r1' }],
  ['Newer', undefined, { Key: 'Newer' }],
] as [string, StoredNode | undefined, StoredNode][])
  test(`a stored ${key} ${Config ? 'activity' : 'activity without a configuration'} comes back as it was`, () => {
    // Without a configuration the stored activity has no Config key at all.
    const Activity = { Id: 'skin', Key: key, IsPlayAudio: 'True', ...(Config && { Config }), ActivitySetting }
    const { activity, extensions } = reopen({ Activity })
    // Matching against an array also fixes its length, so exactly one activity must have been
    // read, and the word True must have become a boolean.
    expect(extensions).toMatchObject([{ _type: 'Activity', key, isPlayAudio: true }])
    expect(activity).toEqual(Activity)
  })

// The gap filling has no stem. No record may be made of it, yet the written slide must still
// contain the stored activity.
test('an activity that cannot be played is left as it is', () => {
  const Activity = { Id: 'a', Key: 'GapFilling', Config: { GapFillingConfig: { InvalidItems: [] } } }
  const { activity, extensions } = reopen({ Activity })
  expect(extensions).toEqual([])
  expect(activity).toEqual(Activity)
})

/**
 * The extra fields go into the single run of the text, so text({ FontSize: 50 }) is a text with
 * letters of size 50.
 */
const text = (fields: StoredNode = {}) => ({
  RichText: { Text: '麻雀', TextLines: [{ TextLine: { TextRuns: [{ TextRun: { Text: '麻雀', ...fields } }] } }] },
})

test('an item keeps its place, its text with gaps and what only other programs know', () => {
  const item = {
    Id: 'm1',
    X: 1,
    Y: 2,
    Width: 30,
    Height: 40,
    ResourceId: 'Material1',
    ResourceType: 'Material',
    TextVerticalAlignment: 'Bottom',
    TextVerticalOffset: 3,
    Background: { ColorBrush: '#ff102030' },
    TextEditorWidth: 120,
  }
  // The first item has fields to keep and two to lose; the second has only an id and a text, to
  // show the fallback for the alignment.
  const [written, another] = reopen({
    items: [
      { ...item, Text: text({ ActivityCharSaveInfo: { UnderlineLevel: 2 } }), IsLocked: 'True', RichText: text() },
      { Id: 'm2', Text: text() },
    ],
  }).items
  expect(written).toMatchObject(item)
  expect(written.Text.RichText.TextLines[0].TextLine.TextRuns[0].TextRun).toMatchObject({
    Text: '麻雀',
    ActivityCharSaveInfo: { UnderlineLevel: 2 },
  })
  // This item has no contents, so the RichText beside its text has no use and is not written
  // again.
  expect(written).not.toHaveProperty('RichText')
  expect(written).not.toHaveProperty('IsLocked')
  expect(another).toMatchObject({ TextVerticalAlignment: 'Center' })
})

test('the text behind a formula looks as the text that the formula replaced', () => {
  const empty = { RichText: { Text: '', TextLines: [{ TextLine: { TextRuns: [] } }] } }
  const [written] = reopen({
    items: [{ Id: 'm1', Text: empty, Contents: [formula], RichText: text({ FontSize: 50 }) }],
  }).items
  expect(written.Contents).toMatchObject([formula])
  // The stored line had no runs, so it took the run of the RichText beside it, and with that the
  // size 50.
  expect(written.Text.RichText.TextLines[0].TextLine.TextRuns[0].TextRun).toMatchObject({ FontSize: 50 })
})
