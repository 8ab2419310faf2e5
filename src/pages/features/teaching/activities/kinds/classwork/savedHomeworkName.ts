import { md5 } from 'js-md5'
import { joinFileName, splitFileName } from '@pages/files'
import { toFileName } from '@shared/fileNames'

/** The name of a student's file in the teacher's folder: it tells whose it is. */
export function savedHomeworkName(fileName: string, { ip, deviceCode }: { ip: string; deviceCode?: string }): string {
  const { name, ext } = splitFileName(fileName)
  const owner = [ip, deviceCode].flatMap((part) => (part ? `_${part}` : [])).join('')
  const room = maxBytes - lengthOf(`${owner}.${joinFileName(ext ?? '')}`)
  return toFileName(joinFileName(encodeURIComponent(shorten(joinFileName(name), room) + owner), ext))
}

/** What every system allows, in UTF-8. */
const maxBytes = 255
const lengthOf = (text: string) => new TextEncoder().encode(text).length

/** Long names may differ only at their end, so that a sign of the whole takes its place. */
function shorten(name: string, room: number): string {
  if (lengthOf(name) <= room) return name
  const sign = `~${md5(name).slice(0, 8)}`
  const characters = [...name]
  while (characters.length > 0 && lengthOf(characters.join('') + sign) > room) characters.pop()
  return characters.join('') + sign
}
