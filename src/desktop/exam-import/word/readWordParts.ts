import { open as openFile } from 'node:fs/promises'
import { posix } from 'node:path'
import { type Entry, openPromise, type ZipFile } from 'yauzl'
import { elementsOf, parseXml, type XmlElement } from './XmlElement'

/** The parts of a Word document that say what its text reads. */
export interface WordParts {
  document: XmlElement
  styles?: XmlElement
  numbering?: XmlElement
}

/** Its message is for the teacher. */
export class UnreadableWordFile extends Error {}

export const saveAgain = '请用 Word 或 WPS 打开，另存为不带密码的 .docx 文件后重新上传'

/** Papers of a thousand questions have some 5 MB. What is far larger would only fill the memory. */
const maxPartBytes = 64 * 1024 * 1024
/** They have some 400,000 elements, attributes and texts when each character has a format of its own. */
const maxCount = 1_000_000

/** Unpacks only what is needed; pictures stay packed. */
export async function readWordParts(path: string): Promise<WordParts> {
  const archive = await openArchive(path)
  try {
    const entries = new Map<string, Entry>()
    for await (const entry of archive.eachEntry()) entries.set(entry.fileName, entry)
    const room = { left: maxCount }
    const read = async (name = '') => {
      const entry = entries.get(name)
      return entry && readPart(archive, entry, room)
    }
    const findRelated = async (source: string, kind: string) => {
      const { dir, base } = posix.parse(source)
      const relations = await read(posix.join(dir, '_rels', `${base}.rels`))
      const related = relations && elementsOf(relations).find(({ attributes }) => attributes.Type?.endsWith(`/${kind}`))
      return related && posix.resolve('/', dir, related.attributes.Target).slice(1)
    }

    const name = await findRelated('', 'officeDocument')
    const document = await read(name)
    if (!name || !document) throw new UnreadableWordFile(`这不是 Word 文档。${saveAgain}`)
    return {
      document,
      styles: await read(await findRelated(name, 'styles')),
      numbering: await read(await findRelated(name, 'numbering')),
    }
  } finally {
    archive.close()
  }
}

async function openArchive(path: string) {
  const file = await openFile(path).catch((cause: Error) => {
    throw new UnreadableWordFile('无法打开文件。请确认它没有被移动或删除，并且允许读取', { cause })
  })
  const { buffer } = await file.read(Buffer.alloc(4), 0, 4, 0).finally(() => file.close())
  // The container that Office used before it turned to zip archives, and still uses around encrypted ones.
  if (buffer.readUInt32BE() === 0xd0cf11e0) {
    throw new UnreadableWordFile(`这是旧版文档（.doc、.wps）或带密码的文档。${saveAgain}`)
  }
  if (buffer.toString('latin1', 0, 2) !== 'PK') throw new UnreadableWordFile(`这不是 Word 文档。${saveAgain}`)
  return openPromise(path, { autoClose: false })
}

async function readPart(archive: ZipFile, entry: Entry, room: { left: number }) {
  const tooLong = '文档内容过多，无法读取。请拆分成几个文档后重新上传'
  // Reading ends with an error when a part turns out larger than it says here.
  if (entry.uncompressedSize > maxPartBytes) throw new UnreadableWordFile(tooLong)
  try {
    return await parseXml(await archive.openReadStreamPromise(entry), room)
  } catch (cause) {
    throw cause instanceof RangeError ? new UnreadableWordFile(tooLong, { cause }) : cause
  }
}
