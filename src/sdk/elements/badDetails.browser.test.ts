import { afterEach, expect, test } from 'vitest'
import { storedElements } from '../../../standins/courseware/storedElements'
import { IReferenceManager } from '../kernel/ids/IReferenceManager'
import { ISaveInfoService } from '../kernel/ids/ISaveInfoService'
import { toJsonx } from '../package/xml/toJsonx'
import { toXml } from '../package/xml/toXml'
import { ElementsSaveInfoParser } from '../save-info/elements/ElementsSaveInfoParser'
import type { StoredNode } from '../save-info/unknownFields'
import { elementTypeRegistry } from '../startup/elementTypeRegistry'
import { registerSaveInfoParsers } from '../startup/registerSaveInfoParsers'
import { pointerStage } from '../testing/pointerStage'

let stage: Awaited<ReturnType<typeof pointerStage>>
afterEach(() => stage.close())

/** A stored element with some fields changed: a name for each level, with the new value at the end. */
function altered(type: string, changes: Record<string, unknown>): StoredNode {
  const sample = storedElements.find((each) => type in each)!
  const { Elements } = (toJsonx(toXml({ Slide: { Elements: [sample] } })) as any).Slide
  for (const [path, value] of Object.entries(changes)) {
    const names = path.split('.')
    const parent = names.slice(0, -1).reduce((node, name) => node[name], Elements[0][type])
    if (value === undefined) delete parent[names.at(-1)!]
    else parent[names.at(-1)!] = value
  }
  return Elements[0]
}

const run = 'RichText.TextLines.0.TextLine.TextRuns.0.TextRun'
const cell = 'Rows.0.Row.Cells.0.Cell'
const reflection = { Effects: [{ Reflection: { OffsetY: '2' } }] }
const points = (...list: string[]) => ({ RelationBranch: { Points: list.map((Point) => ({ Point })) } })

const cases: [what: string, type: string, changes: Record<string, unknown>, shown?: string][] = [
  [
    'a run without a readable colour and font',
    'Text',
    { [`${run}.Foreground`]: { ImageBrush: '1' }, [`${run}.FontFamily`]: 'x' },
    '四分之三',
  ],
  [
    'an unknown arrangement and size rule',
    'Text',
    { 'RichText.ArrangingType': 'Odd', 'RichText.SizeToContent': 'Odd' },
    '四分之三',
  ],
  [
    'a mask that begins before the text',
    'Text',
    { HasMask: 'True', TextMask: { TextMaskSegments: [{ MaskSegmentSaveInfo: { StartOffset: '-3', Length: '2' } }] } },
    '四分之三',
  ],
  ['a text without its content', 'Text', { RichText: undefined }],
  ['a reflection without a mask', 'Text', reflection, '四分之三'],
  ['a reflection without a mask', 'Picture', reflection],
  ['a cell without its content', 'Table', { [`${cell}.Text`]: { X: '1' } }, '四分之三'],
  ['a cell with an unknown arrangement', 'Table', { [`${cell}.Text.RichText.ArrangingType`]: 'Odd' }, '东西'],
  ['a branch without readable colours', 'Topic', { 'Children.0.Node.NodeStyle': '蓝' }, '意义'],
  [
    'a relation line of two points',
    'Topic',
    { RelationNodes: [{ RelationNode: { NodeSaveInfo: { NodeId: 'n' }, ...points('1,1', '2,2') } }] },
    '意义',
  ],
  ['a page with a word alone', 'VocabularyPage', { Semantics: undefined }, 'happy'],
  ['an unknown tab', 'EnglishWordCard', { CurrentContentType: 'Odd', IsCollapsed: 'False' }, 'happy'],
  ['a film without its file', 'Video', { Source: undefined }],
  ['a picture without its file', 'Picture', { Source: undefined }],
]

for (const mode of ['edit', 'play'] as const)
  for (const [what, type, changes, shown] of cases)
    test(`${type} shows without the bad detail (${mode}): ${what}`, async () => {
      stage = await pointerStage(mode, [], Object.values(elementTypeRegistry))
      const { get } = stage
      registerSaveInfoParsers()
      const parseService = { saveInfo: get(ISaveInfoService), referenceManager: get(IReferenceManager) }
      const { elements } = ElementsSaveInfoParser.parse([altered(type, changes)], { parseService })!
      expect(elements).toHaveLength(1)
      stage.kernel.addElement(elements[0])
      await expect.poll(() => document.querySelectorAll('#slideContainer .orvu-element-position').length).toBe(1)
      if (shown) await expect.poll(() => document.querySelector('#slideContainer')!.textContent).toContain(shown)
      expect(document.querySelector('.orvu-element-error')).toBe(null)
    })
