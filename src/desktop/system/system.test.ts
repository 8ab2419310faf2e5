import { FakeShell } from '@shell/testing/FakeShell'
import { existsSync } from 'node:fs'
import { mkdir, readdir, readFile, rm, stat, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { createClassroom } from '../../../standins/classroom/classroom'
import { type RunningStandIn, startStandIn } from '../../../standins/testing'
import { startLink } from '../classroom-link/testing'
import { encodeArgument } from './pcManager'
import { SystemService } from './SystemService'

let link: Awaited<ReturnType<typeof startLink<RunningStandIn>>>
let shell: FakeShell
let system: SystemService
beforeEach(async () => {
  link = await startLink((discoveryFolder) => startStandIn(createClassroom({ discoveryFolder })))
  shell = new FakeShell()
  shell.app.userFolder = link.discoveryFolder
  system = new SystemService(link.ws, shell, link.logger)
})
afterEach(() => link.end())

test('the classroom service tells about the machine and gives it orders', async () => {
  expect(await system.getBoardInfo()).toEqual({
    boardProduct: 'Standard Board',
    boardBrand: 'Generic',
    snCode: 'SN-0001',
  })
  expect(await system.isShowHardwareTab()).toBe(true)
  await system.updateComputerName('Room 7')
  system.reboot()
  // The method returns nothing to wait for, so the test asks the log until the order has come in.
  await expect.poll(() => link.service.log('method.device.reboot')).toHaveLength(1)
  expect((await link.service.log('method.device.setComputerName'))[0].body).toEqual({ name: 'Room 7' })

  // With null as the answer there is no object to read the product from, and the call has to
  // reject instead of giving undefined.
  await link.service.set({ answers: { 'method.device.board.product': { data: null } } })
  await expect(system.getDeviceBoardProduct()).rejects.toThrow()
})

test('data is saved where the user says, and a failure is told', async () => {
  const data = Buffer.from('图片').toString('base64')
  await system.saveFile(data, '/home/picture.png')
  expect(shell.dialogs.asked).toEqual([{ defaultPath: '/home/picture.png' }])

  const path = join(link.discoveryFolder, 'picture.png')
  shell.dialogs.answer = [path]
  await system.saveFile(data, '')
  expect(await readFile(path, 'utf8')).toBe('图片')
  // The folder 'none' doesn't exist, and saving doesn't create it. The error of the write must
  // come through to the caller.
  shell.dialogs.answer = [join(link.discoveryFolder, 'none/picture.png')]
  await expect(system.saveFile(data, '')).rejects.toThrow('ENOENT')
})

test('only folders right in the temporary folder are cleared', async () => {
  const folder = join(shell.app.path('temp'), 'captures')
  await mkdir(join(folder, 'inner'), { recursive: true })
  // The last name is a full path. It is refused although it leads to a folder that the plain name
  // 'captures' may clear.
  for (const name of ['', '.', '..', 'captures/inner', folder]) {
    expect(() => system.clearTemp(name)).toThrow('is no folder name')
  }
  expect(existsSync(join(folder, 'inner'))).toBe(true)
  system.clearTemp('captures')
  // The deletion is still under way when clearTemp returns, so the folder may be there for a
  // moment longer.
  await expect.poll(() => existsSync(folder)).toBe(false)
})

test('only web addresses are opened', async () => {
  for (const url of ['file:///etc/passwd', 'javascript:alert(1)', 'mailto:a@b.example', '--version']) {
    await expect(system.openWebUrl(url)).rejects.toThrow('Only web addresses')
  }
  await system.openWebUrl('https://school.example/a?b=1')
  expect(shell.opener.opened).toEqual(['https://school.example/a?b=1'])
})

test('a picture of the desktop is written to the folder, and those of earlier days go', async () => {
  const folder = join(link.discoveryFolder, 'new/captures')
  await mkdir(folder, { recursive: true })
  // Pictures are kept for twelve hours. The one that is a minute old stays and the one of
  // 86,400,000 milliseconds, a full day, goes. The name lesson.png holds no time: it yields NaN,
  // which is never greater than the limit, so foreign files stay.
  const others = ['lesson.png', `desktop_capture_${Date.now() - 60_000}.png`]
  const yesterdays = `desktop_capture_${Date.now() - 86_400_000}.png`
  for (const name of [...others, yesterdays]) await writeFile(join(folder, name), '')
  const { filePath, fileName, fileSize } = await system.getCurrentDesktopCaptureFilePath(folder)
  expect(filePath).toBe(join(folder, fileName))
  expect(new Set(await readdir(folder))).toEqual(new Set([...others, fileName]))
  expect(fileName).toMatch(/^desktop_capture_\d{13}\.png$/)
  expect((await stat(filePath)).size).toBe(fileSize)
  // With neither a screen nor a window to capture, the method must reject before it writes a file.
  shell.capture = async () => []
  await expect(system.getCurrentDesktopCaptureFilePath(folder)).rejects.toThrow('no screen')
})

// Left out on Windows, where the same call would change the registry of the machine that runs the
// tests.
test.skipIf(process.platform === 'win32')('a marker file tells the session to start the app', async () => {
  const marker = join(shell.app.path('userData'), 'autostart')
  await mkdir(shell.app.path('userData'))
  await system.openAtLogin()
  expect(await readFile(marker, 'utf8')).toBe('')
  await system.openAtLogin(false)
  expect(existsSync(marker)).toBe(false)
  // The marker is already gone, and turning the start off again must still work.
  await system.openAtLogin(false)
  await rm(shell.app.path('userData'), { recursive: true })
  // Now the folder is missing too, so the marker can't be written. The test passes only because
  // openAtLogin logs that failure and resolves.
  await system.openAtLogin()
})

test('the PC manager gets its values in Base64', () => {
  // 'Yg==' is 'b' in Base64. Only the second field changes; a truth value and an argument without
  // a value stay as they are.
  expect(['a:b:c', 'a:true', 'a'].map(encodeArgument)).toEqual(['a:Yg==:c', 'a:true', 'a'])
})
