import { readdir, readFile } from 'node:fs/promises'

/** Running processes that have the text among their arguments, or in their environment. */
export async function processesOf(
  text: string,
  where: 'cmdline' | 'environ' = 'cmdline',
): Promise<{ id: number; command: string }[]> {
  const read = (id: number, file: string) => readFile(`/proc/${id}/${file}`, 'utf8').catch(() => '')
  const found = []
  for (const id of (await readdir('/proc')).map(Number).filter(Boolean)) {
    const command = await read(id, 'cmdline')
    if ((where === 'cmdline' ? command : await read(id, where)).includes(text)) found.push({ id, command })
  }
  return found
}
