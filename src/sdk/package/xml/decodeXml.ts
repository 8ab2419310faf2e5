const marks: [encoding: string, bytes: number[]][] = [
  ['utf-16le', [0xff, 0xfe]],
  ['utf-16be', [0xfe, 0xff]],
]
/** What older Chinese programs write. Other declarations are wrong as often as right: most writers of "utf-16" mean UTF-8. */
const chinese = /^<\?xml[^>]*encoding=["'](gb[\w-]*)["']/i

/** The text of an XML part in whatever encoding it has. */
export function decodeXml(part: ArrayBuffer): string {
  const bytes = new Uint8Array(part)
  const marked = marks.find(([, mark]) => mark.every((byte, place) => bytes[place] === byte))
  const beginning = new TextDecoder('latin1').decode(bytes.subarray(0, 100))
  return new TextDecoder(marked?.[0] ?? chinese.exec(beginning)?.[1] ?? 'utf-8').decode(bytes)
}
