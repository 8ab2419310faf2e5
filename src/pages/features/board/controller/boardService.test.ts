import { VxBoardService } from '@desktop/board-service'
import { ScopedLogger } from '@shared/logger'
import { FakeShell } from '@shell/testing/FakeShell'
import { writeProgram } from '@shell/testing/writeProgram'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { openTestStore } from '@pages/stores/global/testing/openTestStore'
import type { LoggedRequest } from '../../../../../standins/frame/control'
import { BoardController } from './BoardController'

/** Puts a stand-in where the app looks for the board service. */
function installBoardService(folder: string) {
  const main = resolve(import.meta.dirname, '../../../../../standins/board-service/main.ts')
  const script = `cd "${import.meta.dirname}"\nexec "${process.execPath}" --import tsx "${main}" "$@"`
  writeProgram(join(folder, 'vxService/BoardService.exe'), script)
}

test('the blackboard opens in the board service with its pen, its colour and its page', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'boards-'))
  onTestFinished(() => rm(folder, { recursive: true }))
  installBoardService(folder)
  const logged: unknown[][] = []
  const logger = new ScopedLogger(({ args }) => logged.push(args), 'app')
  const service = new VxBoardService(new FakeShell(), { companionFolder: folder }, logger, 'win32')
  await expect.poll(() => logged).toContainEqual(['DrawBoardServer start  success'])
  const [, args] = logged.find(([text]) => text === 'DrawBoardServer start') as [string, string[]]
  const requests = async (): Promise<[string, any][]> =>
    ((await (await fetch(`http://${args[3]}/control/log`)).json()) as LoggedRequest[]).map(({ endpoint, body }) => [
      endpoint.replace(/.*\/api\//, ''),
      body,
    ])

  const system = { setWindowParent() {}, setWindowFocus() {} }
  const boards = new BoardController({
    store: openTestStore().store,
    windows: { get: () => undefined },
    service,
    system,
  })
  await boards.open('blackboard')
  boards.changePage({ page: 2, total: 2 })

  const commands = async () => (await requests()).filter(([name]) => name !== 'checkhealth')
  await expect.poll(commands).toHaveLength(5)
  const [first, shown, mode, ...last] = await commands()
  expect([first, shown, mode]).toMatchObject([
    ['setinitconfig/1', { penColor: '#FFFFFF', penThickness: 3, background: '#191E22', useInkRecognization: false }],
    ['showboard/1', { type: 'blackboard' }],
    ['switchmode/1', { mode: 'pen' }],
  ])
  // Nobody waits for these two.
  expect(Object.fromEntries(last)).toMatchObject({ 'showboard/1': {}, 'gotoslide/1': { pageNum: 1 } })
})
