import { md5 } from 'js-md5'

/**
 * Content of one XML part: texts, records of child elements in order, and lists. A list of records becomes one element
 * whose children are named by the records' keys; a list of texts becomes one element for each text.
 */
export type PartContent = string | number | boolean | null | PartContent[] | { [name: string]: PartContent }
export type PartRecord = { [name: string]: PartContent }

export interface PackageResource {
  /** Named by "id://" links inside the slides. */
  id: string
  bytes: Uint8Array
  /** With its dot. */
  extension: string
}

export interface PackageContent {
  name?: string
  /** Stored fields of each slide beside its id and size, such as `Elements`. */
  slides: PartRecord[]
  board?: PartRecord
  resources?: PackageResource[]
}

export interface PackageFile {
  path: string
  bytes: Uint8Array
  hash: string
}

const createdAt = '01/01/2026 08:00:00'

/** The files of a courseware as the service stores them. Runs in pages too. */
export function makePackage({ name = '课件', slides, board = {}, resources = [] }: PackageContent): PackageFile[] {
  const size = { Width: board.SlideWidth ?? 1280, Height: board.SlideHeight ?? 720 }
  const slideRecords = slides.map((slide, index) => ({ Id: `slide-${index + 1}`, ...size, Elements: [], ...slide }))
  const resourceFiles = resources.map(({ bytes, extension }) =>
    fileOf((hash) => `Resources\\${hash}${extension}`, bytes),
  )

  return [
    xmlPart('Document.xml', 'Document', {
      Name: name,
      Creator: 'teacher1',
      CreatedDateTime: createdAt,
      ModifiedDateTime: createdAt,
      DocumentVersion: '1.0',
    }),
    xmlPart('Board.xml', 'Board', {
      SlideWidth: size.Width,
      SlideHeight: size.Height,
      Slides: slideRecords.map(({ Id }) => ({ Item: Id })),
      ...board,
    }),
    ...slideRecords.map((slide, index) => xmlPart(`Slides\\Slide_${index}.xml`, 'Slide', slide)),
    xmlPart('Reference.xml', 'Reference', {
      Relationships: resourceFiles.map(({ path, hash }, index) => ({
        Relationship: { Id: resources[index].id, Target: path, Hash: hash },
      })),
    }),
    ...resourceFiles,
  ]
}

function fileOf(pathOf: (hash: string) => string, bytes: Uint8Array): PackageFile {
  const hash = md5(bytes)
  return { path: pathOf(hash), bytes, hash }
}

function xmlPart(path: string, root: string, content: PartRecord) {
  const text = `\uFEFF${elementLines(root, content, '').join('\r\n')}`
  return fileOf(() => path, new TextEncoder().encode(text))
}

function elementLines(name: string, content: PartContent, indent: string): string[] {
  const children = childLines(content, `${indent}  `)
  if (children) return [`${indent}<${name}>`, ...children, `${indent}</${name}>`]
  return [
    `${indent}<${name}>${content === null || typeof content === 'object' ? '' : escaped(String(content))}</${name}>`,
  ]
}

function childLines(content: PartContent, indent: string): string[] | undefined {
  if (content === null || typeof content !== 'object') return undefined
  const fields = Array.isArray(content)
    ? content.flatMap((item) => Object.entries(item as PartRecord))
    : Object.entries(content)
  if (fields.length === 0) return undefined
  return fields.flatMap(([name, value]) => {
    const isTexts = Array.isArray(value) && value.length > 0 && typeof value[0] !== 'object'
    return isTexts ? value.flatMap((text) => elementLines(name, text, indent)) : elementLines(name, value, indent)
  })
}

const escapes: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '\r': '&#xD;' }
const escaped = (text: string) => text.replace(/[&<>\r]/g, (sign) => escapes[sign])
