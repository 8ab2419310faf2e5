import { execFile } from 'node:child_process'
import { join, resolve } from 'node:path'
import { promisify } from 'node:util'

const run = promisify(execFile)

/** An outside program for the care of Windows machines. Other systems don't have it. */
export const pcManager = {
  /** Empty when it isn't installed. */
  async installFolder(): Promise<string> {
    try {
      const key = 'HKEY_LOCAL_MACHINE\\SOFTWARE\\WOW6432Node\\Tencent\\QQPCMgr'
      return readInstallFolder((await run('REG', ['QUERY', key, '/v', 'InstallDir'], { windowsHide: true })).stdout)
    } catch {
      return ''
    }
  },

  async download() {
    await run(resolve(import.meta.dirname, '../native_modules/QQPCDownload.exe'))
  },

  async run(program: 'QQPCTray.exe' | 'QQPCMgr.exe', args: string[]) {
    const folder = await this.installFolder()
    // Without a folder the system would look for a program of that name elsewhere.
    if (!folder) throw new Error(`${program} can't be started: it is not installed.`)
    await run(join(folder, program), args)
  },
}

/** The answer ends in the value's name, its type and the folder, set apart by several spaces, and an empty line. */
export function readInstallFolder(answer: string): string {
  return answer.split(/\s{2,}/).at(-2) ?? ''
}

/** "name:value:..." with the value in Base64, unless it is a truth value. */
export function encodeArgument(argument: string): string {
  const fields = argument.split(':')
  const [, value] = fields
  if (value && value !== 'true' && value !== 'false') fields[1] = Buffer.from(value).toString('base64')
  return fields.join(':')
}
