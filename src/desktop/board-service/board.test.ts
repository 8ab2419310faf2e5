import { ScopedLogger } from '@shared/logger'
import { FakeShell } from '@shell/testing/FakeShell'
import { writeProgram } from '@shell/testing/writeProgram'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { LoggedRequest } from '../../../standins/frame/control'
import { VxBoardService } from './VxBoardService'

let folder: string
let logged: unknown[][]
beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'board-'))
  logged = []
})
afterEach(() => rm(folder, { recursive: true }))

const logger = new ScopedLogger(({ args }) => logged.push(args), 'app')
const startService = (platform: string) =>
  new VxBoardService(new FakeShell(), { companionFolder: folder }, logger, platform)

/** Puts the stand-in where the app looks for the program. */
function installProgram() {
  const main = resolve(import.meta.dirname, '../../../standins/board-service/main.ts')
  const script = `cd "${import.meta.dirname}"\nexec "${process.execPath}" --import tsx "${main}" "$@"`
  writeProgram(join(folder, 'vxService/BoardService.exe'), script)
}

async function requests(): Promise<LoggedRequest[]> {
  const [, args] = logged.find(([text]) => text === 'DrawBoardServer start') as [string, string[]]
  return (await fetch(`http://${args[3]}/control/log`)).json() as Promise<LoggedRequest[]>
}

test('a board opens with defaults, is shown on the whole screen and can be driven', async () => {
  installProgram()
  const boards = startService('win32')
  await expect.poll(() => logged).toContainEqual(['DrawBoardServer start  success'])
  expect(await boards.open({ id: 1, boardType: 'blackboard' })).toEqual({ windowHandle: 1001 })
  await boards.changePage({ id: 1, pageNum: 0 })
  await boards.undo({ id: 1 })
  await boards.updatePenConfig({ id: '../exit', penWeight: 3 })

  const answered = (await requests()).filter(({ endpoint }) => !endpoint.includes('checkhealth'))
  expect(answered.map(({ endpoint, body }) => [endpoint, body])).toEqual([
    [
      'POST /api/setinitconfig/1',
      { penColor: '#fff', penThickness: 12, id: 1, useInkRecognization: true, topmost: false },
    ],
    ['POST /api/showboard/1', { x: 0, y: 0, width: 1920, height: 1080, id: 1, type: 'blackboard' }],
    ['POST /api/switchmode/1', { mode: 'pen', id: 1 }],
    ['POST /api/gotoslide/1', { pageNum: 0, id: 1 }],
    ['GET /api/undo/1', { id: 1 }],
    ['POST /api/setconfig/..%2Fexit', { id: '../exit', penThickness: 3 }],
  ])
})

test('without a board service every command answers, with nothing', async () => {
  const boards = startService('linux')
  expect(await boards.show({ id: 1, boardType: 'blackboard' })).toBeUndefined()
  expect(await boards.clear({ id: 1 })).toBeUndefined()
  expect(logged.map(([text]) => text)).toEqual(['base PostShowboardById error ', 'base GetClearById error '])
})
