import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { chmod, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as pause } from 'node:timers/promises'
import { type Browser, chromium } from 'playwright-core'

/** A client of its own, as `./start` runs it. Later starts find the data of the first. Needs a display. */
export async function clientFolder() {
  const folder = await mkdtemp(join(tmpdir(), 'client-'))
  const data = join(folder, 'data')
  const portFile = join(data, 'browser/DevToolsActivePort')
  await writeFile(join(folder, 'chromium'), '#!/bin/sh\nPATH=$OWN_PATH exec chromium --remote-debugging-port=0 "$@"\n')
  await chmod(join(folder, 'chromium'), 0o755)

  async function start(more: NodeJS.ProcessEnv = {}) {
    await rm(portFile, { force: true })
    const { PATH } = process.env
    const own = { OWN_PATH: PATH, PATH: `${folder}:${PATH}`, CLIENT_DATA: data }
    // It ends with whoever started it, even when that is killed.
    const program = spawn('setpriv', ['--pdeathsig', 'TERM', './start'], {
      env: { ...process.env, ...own, ...more },
      stdio: ['ignore', 'ignore', 'inherit'],
    })
    const hasEnded = () => program.exitCode !== null || program.signalCode !== null
    const ended = async () => {
      if (!hasEnded()) await once(program, 'exit')
    }

    /** Nothing until the client's browser runs. */
    async function connect(): Promise<Browser | undefined> {
      const text = await readFile(portFile, 'utf8').catch(() => '')
      const [port] = text.split('\n')
      return port ? chromium.connectOverCDP(`http://127.0.0.1:${port}`) : undefined
    }

    return {
      id: program.pid!,
      connect,
      /** To press and look in its windows, as soon as there are any. */
      async browser(): Promise<Browser> {
        for (;;) {
          const browser = await connect()
          if (browser) return browser
          if (hasEnded()) throw new Error('The client did not start.')
          await pause(500)
        }
      },
      /** Settles when it has ended, by itself or otherwise. */
      ended,
      async end() {
        program.kill()
        await ended()
      },
    }
  }

  return { data, start, remove: () => rm(folder, { recursive: true, force: true, maxRetries: 5 }) }
}
