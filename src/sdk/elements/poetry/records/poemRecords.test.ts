/*
 * Takes poem pages from XML to a record and back to XML. A test kernel gets the poem as its only
 * listed component, and its parsers are registered before anything is read. Small helpers put
 * together the XML of lines, masks and annotations, so that the same strings can serve as input
 * and as expected output.
 */
import { expect, test } from 'vitest'
import { Default } from '../../../core/registry/DefaultElement'
import { ISaveInfoService, type ParseOptions } from '../../../kernel/ids/ISaveInfoService'
import { toJsonx } from '../../../package/xml/toJsonx'
import { toXml } from '../../../package/xml/toXml'
import { ElementsSaveInfoParser } from '../../../save-info/elements/ElementsSaveInfoParser'
import { registerSaveInfoParsers } from '../../../startup/registerSaveInfoParsers'
import { testKernel } from '../../../testing/testKernel'
import { ClassicalWorkElementSaveInfoParser } from './poemParsers'

const type = 'ClassicalWorkElement'

/** Reads a poem page of a slide's XML, and writes it again. */
function reopen(xml: string) {
  // The default component is enough here, since only the name and the parsers matter for reading
  // and writing.
  const poem = { ...Default, type, saveInfoParser: ClassicalWorkElementSaveInfoParser }
  const { get } = testKernel({ components: [poem] })
  registerSaveInfoParsers()
  const options = { parseService: { saveInfo: get(ISaveInfoService) } } as ParseOptions
  const { Elements } = toJsonx(`<Slide><Elements><${type}>${xml}</${type}></Elements></Slide>`)!.Slide as {
    Elements: []
  }
  // The slide holds a single element, so the first one is the poem page.
  const [page] = ElementsSaveInfoParser.parse(Elements, options)!.elements
  const { elements } = ElementsSaveInfoParser.deparse([page], [], options)
  // Line breaks and the indents around them are removed, so that the output can be compared with
  // strings written on one line.
  return { page, saved: toXml({ Slide: { Elements: elements } }).replaceAll(/\s*\r\n\s*/g, '') }
}

/**
 * The text appears twice, once as a whole and once in its run.
 */
const richText = (text: string) =>
  `<RichText><Text>${text}</Text><TextLines><TextLine><TextRuns><TextRun><Text>${text}</Text></TextRun></TextRuns></TextLine></TextLines></RichText>`
const line = (fields: string) => `<ClasssiWorksEditorSaveInfo>${fields}</ClasssiWorksEditorSaveInfo>`
const mask = '<MaskDataSaveInfo><StartOffset>1</StartOffset><Length>2</Length></MaskDataSaveInfo>'
const annotation = `<AnnotationDataSaveInfo><StartOffset>0</StartOffset><Length>2</Length><AnnotationEditor><IsVisible>True</IsVisible><EditorWidth>300</EditorWidth>${richText('注')}</AnnotationEditor></AnnotationDataSaveInfo>`

// The first line carries a mask and an annotation, the second has only text, which shows what
// absent fields become.
test('a poem page keeps its lines with their masks and annotations', () => {
  const marked = line(
    `<EditorWidth>420</EditorWidth>${richText('鹅')}<MaskData>${mask}</MaskData><AnnotationData>${annotation}</AnnotationData>`,
  )
  const { page, saved } = reopen(`<Title>咏鹅</Title><Editors>${marked}${line(richText('歌'))}</Editors>`)
  // Absent lists are read as empty arrays and an absent width as 0.
  expect(page).toMatchObject({
    title: '咏鹅',
    editors: [
      { editorWidth: 420, maskData: [{ startOffset: 1, length: 2 }], annotationData: [{ length: 2 }] },
      { editorWidth: 0, maskData: [], annotationData: [] },
    ],
    translationExpandEditors: [],
  })
  expect(page.editors[0].annotationData[0].annotationEditor).toMatchObject({ isVisible: true, editorWidth: 300 })
  // Counts opening tags, so both lines must have been written.
  expect(saved.match(/<ClasssiWorksEditorSaveInfo>/g)).toHaveLength(2)
  for (const part of [mask, '<IsVisible>True</IsVisible>', '<Text>注</Text>']) expect(saved).toContain(part)
  // Only the first line has a mask; the empty list of the second isn't written at all. The closing
  // bracket in the pattern keeps MaskDataSaveInfo from counting.
  expect(saved.match(/<MaskData>/g)).toHaveLength(1)
})

test('what is broken or unknown in a poem page is left out', () => {
  // Holds an unknown field, an unknown item among the lines, a width that is no number and a
  // boolean in capitals.
  const { page, saved } = reopen(`<Audio>True</Audio><IsTitleIntroductionShow>TRUE</IsTitleIntroductionShow>
    <ThemeBrush><ColorBrush>#FF781222</ColorBrush></ThemeBrush><Future>x</Future>
    <Editors><Other>x</Other>${line('<EditorWidth>wide</EditorWidth>')}</Editors>`)
  // The width 'wide' falls back to 0, 'TRUE' counts as true, and the item of another kind is gone
  // from the list.
  expect(page).toMatchObject({
    audio: true,
    isTitleIntroductionShow: true,
    isAnthorIntroductionShow: false,
    themeBrush: { _type: 'ColorBrush', color: 'rgb(120, 18, 34)' },
    editors: [{ editorWidth: 0 }],
  })
  // It was read as true, but writing resets it.
  expect(saved).toContain('<Audio>False</Audio>')
  // The colour survives the way through rgb: 78, 12 and 22 in hex are 120, 18 and 34. Only the
  // case of the letters changes.
  expect(saved).toContain('<ThemeBrush><ColorBrush>#ff781222</ColorBrush></ThemeBrush>')
  expect(saved).not.toContain('Future')
})
