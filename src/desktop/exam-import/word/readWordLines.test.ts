/*
 * Checks what readWordLines makes of real .docx files that are written to a temporary folder.
 * Small builders put together the XML of runs, cells, lists and shapes, writeWordFile packs it,
 * and the lines that come back are compared with what a reader would see. The later tests expect
 * documents that are too large or too deep to be refused with a message instead of being read.
 * Tests write to the same few file names, so each one writes its file before it reads.
 */
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { writeWordFile } from '../testing'
import { emphasisMark, formulaMark, pictureMark, struckMark, tableMark } from './marks'
import { readWordLines } from './readWordLines'

let folder: string
beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'word-'))
})
afterAll(() => rm(folder, { recursive: true }))

const run = (text: string, properties = '') => `<w:r><w:rPr>${properties}</w:rPr><w:t>${text}</w:t></w:r>`
const cell = (text: string) => `<w:tc><w:p>${run(text)}</w:p></w:tc>`
const numbered = (list: number, text: string) =>
  `<w:p><w:pPr><w:numPr><w:numId w:val="${list}"/></w:numPr></w:pPr>${run(text)}</w:p>`

const textBox = (text: string) => `<w:txbxContent><w:p>${run(text)}</w:p></w:txbxContent>`
/**
 * Without a text the shape gets no text box at all, because an empty string before && is itself
 * the result. Such a shape makes a drawing a picture even when its form is "rect".
 */
const shape = (form: string, text = '') =>
  `<w:wsp><w:spPr><a:prstGeom prst="${form}"/></w:spPr>${text && textBox(text)}</w:wsp>`
const drawing = (shapes: string) => `<w:r><w:drawing>${shapes}</w:drawing></w:r>`
/**
 * Has no spPr that names a form, so isTextBox falls back to "rect" and takes it for a box around
 * text.
 */
const oldBox = (text: string) => `<v:shape><v:textbox>${textBox(text)}</v:textbox></v:shape>`

const level = (format: string, text: string) =>
  `<w:lvl w:ilvl="0"><w:numFmt w:val="${format}"/><w:lvlText w:val="${text}"/></w:lvl>`
/**
 * Lists 2 and 3 share the same lettered definition, but list 3 has an override that starts it at
 * 1. That is why "z" below is "A." again and not "C.", while list 1 goes on to "2." after the
 * options between its paragraphs.
 */
const lists = `
  <w:abstractNum w:abstractNumId="0">${level('decimal', '%1.')}</w:abstractNum>
  <w:abstractNum w:abstractNumId="1">${level('upperLetter', '%1.')}</w:abstractNum>
  <w:num w:numId="1"><w:abstractNumId w:val="0"/></w:num>
  <w:num w:numId="2"><w:abstractNumId w:val="1"/></w:num>
  <w:num w:numId="3"><w:abstractNumId w:val="1"/>
    <w:lvlOverride w:ilvl="0"><w:startOverride w:val="1"/></w:lvlOverride></w:num>`

// Each row has what the test is called after, the paragraphs that go into the body, and the lines
// expected from them.
for (const [what, paragraphs, lines] of [
  [
    'numbers that Word counts',
    [numbered(1, '题'), numbered(2, 'x'), numbered(2, 'y'), numbered(1, '题'), numbered(3, 'z')],
    ['1. 题', 'A. x', 'B. y', '2. 题', 'A. z'],
  ],
  ['exponents', [`${run('10')}${run('-3', '<w:vertAlign w:val="superscript"/>')}`], ['10⁻³']],
  [
    'blanks and dots',
    [`${run('  ', '<w:u w:val="single"/>')}${run('甲', '<w:em w:val="dot"/>')}`],
    [`__甲${emphasisMark}`],
  ],
  ['words that are struck out', [run('甲', '<w:strike/>') + run('乙', '<w:strike w:val="0"/>')], [`甲${struckMark}乙`]],
  ['line breaks', [`${run('1. 题')}<w:r><w:br/></w:r>${run('A. x')}`], ['1. 题', 'A. x']],
  ['changes', [`<w:del><w:r><w:delText>旧</w:delText></w:r></w:del><w:ins>${run('新')}</w:ins>`], ['新']],
  [
    'a formula and a picture',
    [
      `<m:oMath><m:f><m:num><m:r><m:t>1</m:t></m:r></m:num><m:den><m:r><m:t>2</m:t></m:r></m:den></m:f></m:oMath>
       <w:r><w:drawing/></w:r>`,
    ],
    [`${formulaMark}1/2${pictureMark}`],
  ],
  [
    'a figure of shapes',
    [`${run('1. 如图')}${drawing(shape('triangle') + shape('rect', 'A') + shape('rect', '40cm'))}`],
    [`1. 如图${pictureMark}`],
  ],
  ['a figure of an older document', [`<w:r><w:pict><v:oval/>${oldBox('L')}</w:pict></w:r>`], [pictureMark]],
  ['a text in a box', [drawing(shape('rect', 'A. x')), `<w:r><w:pict>${oldBox('甲')}</w:pict></w:r>`], ['A. x', '甲']],
  ['texts beside a figure', [drawing(shape('line') + shape('rect', '1. 题'))], [pictureMark, '1. 题']],
  ['a formula code', [`<w:r><w:instrText> eq \\f(1,2) </w:instrText></w:r>${run('的两倍')}`], [`的两倍${pictureMark}`]],
  ['options in a table', [`<w:tbl><w:tr>${cell('A. x')}${cell('B. y')}</w:tr></w:tbl>`], ['A. x', 'B. y']],
  ['another table', [`<w:tbl><w:tr>${cell('城市')}${cell('人口')}</w:tr></w:tbl>`], [`${tableMark}城市\t人口`]],
] as const) {
  test(`a reader of the document sees ${what}`, async () => {
    const path = join(folder, 'paper.docx')
    await writeWordFile(path, [...paragraphs], lists)
    expect(await readWordLines(path)).toEqual(lines)
  })
}

// Each text passes a different limit. The first has 1,100,000 elements where 1,000,000 are
// allowed. The last has 200,000 runs of one element and four attributes, which with the paragraph
// around them comes to just over 1,000,000. The nested one has only a thousand elements, so there
// it is the depth that is refused.
for (const [what, text] of [
  ['millions of paragraphs', '<w:p/>'.repeat(1.1e6)],
  ['paragraphs nested a thousand times', '<w:p>'.repeat(1000) + '</w:p>'.repeat(1000)],
  ['millions of attributes', `<w:p>${'<w:r a="" b="" c="" d=""/>'.repeat(2e5)}</w:p>`],
] as const) {
  test(`a small file with ${what} is refused before it fills the memory`, async () => {
    const path = join(folder, 'many.docx')
    await writeWordFile(path, [text])
    await expect(readWordLines(path)).rejects.toThrow('文档内容过多')
  })
}

// Only the size that the archive states is changed, to 2 GB, while the content stays tiny.
// readPart compares that size with its 64 MB before it unpacks anything, so the message must come
// from there.
test('a small file with a huge text is refused before it fills the memory', async () => {
  const path = join(folder, 'huge.docx')
  await writeWordFile(path, ['题'])
  // The name stands in the archive twice, before the packed content and again in the directory at
  // the end, so the last place is the one to change.
  const archive = await readFile(path)
  // In the archive's directory the unpacked size stands 22 bytes before the name.
  archive.writeUInt32LE(2 ** 31, archive.lastIndexOf('document.xml') - 22)
  await writeFile(path, archive)
  await expect(readWordLines(path)).rejects.toThrow('文档内容过多')
})
