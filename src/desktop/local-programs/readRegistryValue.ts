/**
 * The value in an answer of Windows' `REG QUERY`, which ends in the value's name, its type and the value, set apart by
 * several spaces, and an empty line. A Chinese Windows writes it in its own encoding.
 */
export function readRegistryValue(answer: Buffer, platform: string = process.platform): string | undefined {
  const text = new TextDecoder(platform === 'win32' ? 'gbk' : 'utf-8').decode(answer)
  return text.split(/\s{2,}/).at(-2)
}
