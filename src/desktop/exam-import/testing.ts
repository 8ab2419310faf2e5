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

/** Writes a Word document with these paragraphs. */
export async function writeWordFile(path: string, paragraphs: string[]) {
  const office = 'http://schemas.openxmlformats.org'
  const body = paragraphs.map((text) => `<w:p><w:r><w:t xml:space="preserve">${text}</w:t></w:r></w:p>`).join('')
  const parts = {
    '[Content_Types].xml': `<Types xmlns="${office}/package/2006/content-types"><Default Extension="xml" ContentType="application/xml"/></Types>`,
    '_rels/.rels': `<Relationships xmlns="${office}/package/2006/relationships"><Relationship Id="r1" Type="${office}/officeDocument/2006/relationships/officeDocument" Target="word/document.xml"/></Relationships>`,
    'word/document.xml': `<w:document xmlns:w="${office}/wordprocessingml/2006/main"><w:body>${body}</w:body></w:document>`,
  }
  const files = Object.entries(parts).map(([name, text]) => [name, strToU8(text)])
  await writeFile(path, zipSync(Object.fromEntries(files)))
}
