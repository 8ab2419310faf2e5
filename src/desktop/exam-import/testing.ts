import { buildSync } from 'esbuild'
import { strToU8, zipSync } from 'fflate'
import { writeFile } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'
import { Worker } from 'node:worker_threads'

/** The thread as the sources have it now. */
export function startSourceWorker() {
  const { outputFiles } = buildSync({
    entryPoints: [fileURLToPath(new URL('./examParser.worker.ts', import.meta.url))],
    bundle: true,
    write: false,
    platform: 'node',
    format: 'cjs',
    packages: 'external',
  })
  return new Worker(outputFiles[0].text, { eval: true })
}

const office = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships'

const relationsTo = (...names: string[]) =>
  `<Relationships>${names
    .map(
      (name) => `<Relationship Type="${office}/${name.replace('document', 'officeDocument')}" Target="${name}.xml"/>`,
    )
    .join('')}</Relationships>`

/** Writes a Word document. What begins with a tag is XML of Word, anything else the text of a paragraph. */
export async function writeWordFile(path: string, paragraphs: string[], numbering = '') {
  const body = paragraphs.map((text) => {
    if (/^<w:(?:p|tbl)>/.test(text)) return text
    return `<w:p>${text.startsWith('<') ? text : `<w:r><w:t xml:space="preserve">${text}</w:t></w:r>`}</w:p>`
  })
  const parts = {
    '_rels/.rels': relationsTo('document'),
    '_rels/document.xml.rels': relationsTo('numbering'),
    'document.xml': `<w:document><w:body>${body.join('')}</w:body></w:document>`,
    'numbering.xml': `<w:numbering>${numbering}</w:numbering>`,
  }
  const files = Object.entries(parts).map(([name, text]) => [name, strToU8(text)])
  await writeFile(path, zipSync(Object.fromEntries(files)))
}
