// Opens the windows and dialogs of client, player and editor and prints what is hard to hit, hard to read or cut off.
// Usage: npm run look
import { execFileSync } from 'node:child_process'
import { setTimeout as pause } from 'node:timers/promises'
import { type Browser, chromium, type Frame, type Locator } from 'playwright-core'
import { createServer } from 'vite'
import { clientFolder } from '../src/desktop/testing/startClient'
import { measurePage } from './look/measurePage'

/** What is pressed, one after the other: a text, or a selector that begins with "css=". `leave` leads back. */
type Walk = readonly (readonly string[])[]

const client: Walk = [
  ['css=button[title=账号登录]'],
  ['css=input[type=text] <- teacher1', 'css=input[type=password] <- teach123', '已阅读并同意', '登 录', '管理'],
  ['css=[title=设置]', '功能设置', '开启考试功能', '开启讨论区功能', 'css=[title=关闭]'],
  ['css=[title=设置]', '设备绑定'],
  ['三年级(1)班', '进入授课'],
  ['黑屏管控', '确 定'],
  ['下发资料'],
  ['远程命令', '关机'],
  ['远程命令', '远程启动应用'],
  ['远程命令', '远程打开网页'],
  ['环境检测'],
  ['排序'],
  ['信息'],
  ['css=[title=文件传输]'],
  ['考试', '创建考试'],
  ['考试', '开始考试', 'css=[aria-label=分] <- 40', '三年级数学小测', '确认发布'],
  ['考试', '开始考试'],
  ['下课'],
  ['教师广播'],
  ['答题互动'],
  ['批注'],
  ['云文件'],
  ['其它文件'],
  ['Vx 课件', 'css=.ant-table-row .ant-checkbox-input', '下发资料'],
]

const player: Walk = [
  ['画笔'],
  ['更多', '计时'],
  ['更多', '仿真实验'],
  // Only their cross closes tool windows.
  ...['视频', '函数图像', '单词卡', '古诗词'].map((tool) => ['css=[aria-label=关闭]', '更多', tool]),
]

const editor: Walk = [['文本'], ['形状'], ['表格']]

const found = new Set<string>()

async function measure(frames: Frame[], place: string) {
  for (const frame of frames) {
    // The loader names functions by a helper that pages don't have.
    const faults = await frame
      .evaluate<string[]>(`globalThis.__name = (it) => it; (${measurePage})()`)
      .catch((error: Error) => (frame.isDetached() ? [] : [error.message.split('\n')[0]]))
    for (const fault of faults) found.add(`${place}: ${fault}`)
  }
}

/** The newest of all that is seen. */
async function find(frames: () => Frame[], target: string): Promise<Locator> {
  for (let tries = 0; tries < 50; tries++, await pause(200)) {
    for (const frame of frames().reverse()) {
      const matches = target.startsWith('css=') ? frame.locator(target) : frame.getByText(target, { exact: true })
      const seen = matches.locator('visible=true')
      if (await seen.count().catch(() => 0)) return seen.last()
    }
  }
  throw new Error(`There is no “${target}” to press.`)
}

async function take(walk: Walk, frames: () => Frame[]) {
  for (const steps of walk) {
    for (const step of steps) await press(step, frames).catch((error: Error) => found.add(`${step}: ${error.message}`))
    await measure(frames(), steps.at(-1)!)
    for (const frame of frames()) if (!frame.parentFrame()) await leave(frame)
  }
}

const wayOut = 'button[title=关闭], button:text-matches("^(取 ?消|关 ?闭|放 ?弃|好 ?的|确 ?定)$")'

/** Escape closes menus, but no dialog. One may ask before it goes. */
async function leave(window: Frame) {
  await window.page().keyboard.press('Escape')
  for (let tries = 0; tries < 3; tries++) {
    const dialog = window.locator('.modal [aria-modal=true]').locator('visible=true').last()
    if ((await dialog.count()) === 0) return
    await dialog
      .locator(wayOut)
      .first()
      .click({ timeout: 2000 })
      .catch(() => {})
    await pause(300)
  }
}

async function press(step: string, frames: () => Frame[]) {
  const [target, text] = step.split(' <- ')
  const control = await find(frames, target)
  if (text) await control.fill(text)
  else await control.click({ timeout: 5000 })
  await pause(800)
}

const framesOf = (browser: Browser, address: string) => () =>
  browser
    .contexts()
    .flatMap((context) => context.pages().flatMap((page) => page.frames().filter(() => page.url().includes(address))))

const editorServer = await createServer({
  configFile: 'src/sdk/workbench/vite.config.ts',
  logLevel: 'silent',
  root: 'src/sdk/workbench',
  server: { port: 0 },
})
const editorBrowser = await chromium.launch({
  executablePath: execFileSync('which', ['chromium'], { encoding: 'utf8' }).trim(),
})
const folder = await clientFolder()
const running = await folder.start()
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => void running.end().then(() => process.exit(1)))
try {
  const browser = await running.browser()
  await take(client, framesOf(browser, 'index.html#/'))
  await (await find(framesOf(browser, '#/main'), '认识分数')).dblclick()
  await take(player, framesOf(browser, '#/file-preview'))

  await editorServer.listen()
  const page = await editorBrowser.newPage()
  // The first page waits until all modules are read, which may take a busy machine a minute.
  await page.goto(editorServer.resolvedUrls!.local[0], { timeout: 0 })
  await take(editor, () => page.frames())
} finally {
  for (const line of found) console.log(line)
  await Promise.all([running.end(), editorBrowser.close(), editorServer.close()])
  await folder.remove()
}
process.exit(found.size ? 1 : 0)
