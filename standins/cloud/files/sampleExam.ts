const questions = [
  { lines: ['1. 3 × 7 = ?', 'A. 18', 'B. 21', 'C. 24'], answer: 'B' },
  { lines: ['2. 下列哪些是水果？', 'A. 苹果', 'B. 白菜', 'C. 香蕉'], answer: 'AC' },
]

const score = '【分值】5'

/** The import finds answers with their questions, or together at the end. */
const papers = {
  'exam-1.docx': questions.flatMap(({ lines, answer }) => [...lines, `【答案】${answer}`, score]),
  'exam-2.docx': [
    ...questions.flatMap(({ lines }) => [...lines, score]),
    '【答案区】',
    ...questions.map(({ answer }, index) => `${index + 1}. ${answer}`),
  ],
}

const relationships = 'http://schemas.openxmlformats.org/package/2006/relationships'
const office = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships'
const word = 'http://schemas.openxmlformats.org/wordprocessingml/2006/main'
const documentType = 'application/vnd.openxmlformats-officedocument.wordprocessingml.document.main+xml'

const partsOf = (lines: string[]) => ({
  '[Content_Types].xml': `<Types xmlns="http://schemas.openxmlformats.org/package/2006/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Override PartName="/word/document.xml" ContentType="${documentType}"/></Types>`,
  '_rels/.rels': `<Relationships xmlns="${relationships}"><Relationship Id="r1" Type="${office}/officeDocument" Target="word/document.xml"/></Relationships>`,
  'word/document.xml': `<w:document xmlns:w="${word}"><w:body>${lines
    .map((line) => `<w:p><w:r><w:t xml:space="preserve">${line}</w:t></w:r></w:p>`)
    .join('')}</w:body></w:document>`,
})

/** A Word file with questions in the form that the import understands. */
export async function sampleExamDocument(name: keyof typeof papers) {
  const { strToU8, zipSync } = await import('fflate')
  const files = Object.entries(partsOf(papers[name])).map(([name, xml]) => [
    name,
    strToU8(`<?xml version="1.0" encoding="UTF-8"?>${xml}`),
  ])
  return zipSync(Object.fromEntries(files))
}
