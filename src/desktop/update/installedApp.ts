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
