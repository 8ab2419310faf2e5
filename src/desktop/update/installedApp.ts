import { execFile } from 'node:child_process'
import { promisify } from 'node:util'

const query = ['REG', 'QUERY', 'HKLM\\SOFTWARE\\Dravo\\DravoMirabolTeacher', '/v', 'ExePath', '/reg:32']

/** The command that asks Windows where the app is installed. */
export const installedAppQuery = query.join(' ')

export async function askForInstalledApp(): Promise<Buffer> {
  const [command, ...args] = query
  const { stdout } = await promisify(execFile)(command, args, { encoding: 'buffer', windowsHide: true })
  return stdout
}

/** The answer ends in the value's name, its type and the path, set apart by several spaces, and an empty line. */
export function readInstalledPath(answer: Buffer, platform: string = process.platform): string | undefined {
  const text = new TextDecoder(platform === 'win32' ? 'gbk' : 'utf-8').decode(answer)
  return text.split(/\s{2,}/).at(-2)
}
