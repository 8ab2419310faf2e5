import { freeFileName, splitExtension, toFileName } from '@shared/fileNames'
import { existsSync } from 'node:fs'
import { basename, dirname, join } from 'node:path'

/** What a name may be long: UTF-16 units on Windows, bytes elsewhere, where a Chinese character has three. */
const maxLength = 255
const lengthOf = process.platform === 'win32' ? (text: string) => text.length : Buffer.byteLength
const longestNumber = ' (9999)'

/** The path itself when nothing is there, else the first free one of "name (1).txt", "name (2).txt" and so on. */
export function freePath(path: string, isTaken: (path: string) => boolean = existsSync): string {
  const folder = dirname(path)
  const isFree = (name: string) => !isTaken(join(folder, name))
  const name = fitFileName(basename(path))
  if (isFree(name)) return join(folder, name)
  const withRoom = fitFileName(name, maxLength - longestNumber.length)
  return join(
    folder,
    freeFileName(withRoom, (numbered) => numbered !== withRoom && isFree(numbered)),
  )
}

/** Makes a name that no file can have one that it can. Its extension stays, as it says what opens the file. */
export function fitFileName(given: string, length = maxLength): string {
  const name = replaceRefused(given)
  if (lengthOf(name) <= length) return name
  const [stem, extension] = splitExtension(name)
  // What is that long was no extension.
  if (lengthOf(extension) > 32) return cut(name, length)
  return cut(stem, length - lengthOf(extension)) + extension
}

function cut(text: string, length: number) {
  let kept = ''
  for (const character of text) {
    if (lengthOf(kept + character) > length) break
    kept += character
  }
  return kept.trimEnd()
}

/** Windows refuses some signs, and loses dots and blanks at the end. Classes and folders may be called "3:1" elsewhere. */
export const replaceRefused = (name: string, platform = process.platform) =>
  platform === 'win32' ? toFileName(name).replace(/[. ]+$/, '_') : name
