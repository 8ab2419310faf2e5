import { mkdir, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { expect, onTestFinished, test, vi } from 'vitest'
import { startShell } from '../testing/startShell.ts'
import type { Session } from '../control/ControlLink.ts'
import type { PageWindow } from './PageWindow.ts'

const page = `<!doctype html><body style="margin: 0"><input type="file" multiple><p style="height: 100px">Drop here</p><script>
  heard = []
  const note = (files) => heard.push([...files].map((file) => file.path))
  document.querySelector('input').addEventListener('change', ({ target }) => note(target.files))
  document.querySelector('p').addEventListener('dragover', (event) => event.preventDefault())
  document.querySelector('p').addEventListener('drop', (event) => note(event.dataTransfer.files))
</script>`

test('chosen and dropped files tell the page their path, in any locale', async () => {
  vi.stubEnv('LC_ALL', 'C')
  onTestFinished(() => void vi.unstubAllEnvs())
  const { shell, folder, end } = await startShell({ 'index.html': page })
  const files = [join(folder, '教案 1.txt'), join(folder, 'folder')]
  await writeFile(files[0], 'x')
  await mkdir(files[1])
  const window = await shell.open({ url: 'index.html', width: 400, height: 300 })
  await new Promise<void>((resolve) => window.on('load-finished', resolve))

  // The user's hand: only the browser can choose and drop real files.
  const { page: hand } = window as unknown as { page: Session }
  const { result } = await hand.send('Runtime.evaluate', { expression: `document.querySelector('input')` })
  await hand.send('DOM.setFileInputFiles', { files: [files[0]], objectId: result.objectId })
  await expect.poll(() => window.eval('heard')).toEqual([[files[0]]])

  const data = { items: [], files, dragOperationsMask: 1 }
  const drop = async () => {
    for (const type of ['dragEnter', 'dragOver', 'drop'] as const)
      await hand.send('Input.dispatchDragEvent', { type, x: 50, y: 80, data })
  }
  await drop()
  await expect.poll(() => window.eval('heard')).toEqual([[files[0]], files])

  // The page hears of its files also when nobody can tell where they lie.
  vi.spyOn(window as PageWindow, 'readFilePaths').mockRejectedValue(new Error('unreadable'))
  await drop()
  await expect.poll(() => window.eval('heard[2]')).toEqual(['', ''])
  await end()
})
