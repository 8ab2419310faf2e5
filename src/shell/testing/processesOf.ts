import { readdir, readFile } from 'node:fs/promises'

/** Running processes that have the text among their arguments. */
export async function processesOf(text: string): Promise<{ id: number; command: string }[]> {
  const ids = (await readdir('/proc')).map(Number).filter(Boolean)
  const processes = await Promise.all(
    ids.map(async (id) => ({ id, command: await readFile(`/proc/${id}/cmdline`, 'utf8').catch(() => '') })),
  )
  return processes.filter(({ command }) => command.includes(text))
}
