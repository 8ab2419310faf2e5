import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { createRequire } from 'node:module'
import { setTimeout as wait } from 'node:timers/promises'
import { fileURLToPath } from 'node:url'
import { afterEach, expect, onTestFinished, test } from 'vitest'
import { startDisplay } from '../../src/shell/testing/startDisplay'

const x11 = createRequire(import.meta.url)('x11')
const started: ChildProcess[] = []
afterEach(() => {
  for (const child of started.splice(0).reverse()) child.kill()
})

test('every copy prints one line, also by the program that already holds the clipboard', async () => {
  const { display, end } = await startDisplay()
  onTestFinished(end)

  const main = fileURLToPath(new URL('./main.ts', import.meta.url))
  const watcher = spawn(process.execPath, ['--import', 'tsx', main], {
    env: { ...process.env, DISPLAY: display },
    stdio: ['pipe', 'pipe', 'inherit'],
  })
  started.push(watcher)
  let output = ''
  watcher.stdout.on('data', (text) => (output += text))

  const other: any = await new Promise((resolve) => x11.createClient({ display }, (_: unknown, it: any) => resolve(it)))
  const { client: X, screen } = other
  const clipboard = await new Promise<number>((resolve) => {
    X.InternAtom(false, 'CLIPBOARD', (_: unknown, atom: number) => resolve(atom))
  })
  const window = X.AllocID()
  X.CreateWindow(window, screen[0].root, 0, 0, 1, 1)
  const copy = () => X.SetSelectionOwner(window, clipboard)

  // The watcher says nothing when it is ready, so the first copies may pass unseen. One that is seen has ever more time
  // to be told before the next.
  for (let tries = 1; output === ''; tries++) {
    copy()
    await Promise.race([once(watcher.stdout, 'data'), wait(1000 * tries)])
  }
  output = ''
  copy()
  await expect.poll(() => output).toBe('CLIPBOARD_CHANGE\n')
  X.terminate()
})
