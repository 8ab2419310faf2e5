import { execFile } from 'node:child_process'
import { join, resolve } from 'node:path'
import { promisify } from 'node:util'
import { readRegistryValue } from '../local-programs/readRegistryValue'

const run = promisify(execFile)

/** An outside program for the care of Windows machines. Other systems don't have it. */
export const pcManager = {
  /** Empty when it isn't installed. */
  async installFolder(): Promise<string> {
    try {
      const key = 'HKEY_LOCAL_MACHINE\\SOFTWARE\\WOW6432Node\\Tencent\\QQPCMgr'
      const query = ['QUERY', key, '/v', 'InstallDir']
      const { stdout } = await run('REG', query, { encoding: 'buffer', windowsHide: true })
      return readRegistryValue(stdout) ?? ''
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

/** "name:value:..." with the value in Base64, unless it is a truth value. */
export function encodeArgument(argument: string): string {
  const fields = argument.split(':')
  const [, value] = fields
  if (value && value !== 'true' && value !== 'false') fields[1] = Buffer.from(value).toString('base64')
  return fields.join(':')
}
