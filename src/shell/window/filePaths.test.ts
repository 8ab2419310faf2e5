import { mkdir, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { startShell } from '../testing/startShell.ts'
import type { Session } from '../control/ControlLink.ts'

const page = `<!doctype html><body style="margin: 0"><input type="file" multiple><p style="height: 100px">Drop here</p><script>
  heard = []
  const note = (files) => heard.push([...files].map((file) => file.path))
  document.querySelector('input').addEventListener('change', ({ target }) => note(target.files))
  document.querySelector('p').addEventListener('dragover', (event) => event.preventDefault())
  document.querySelector('p').addEventListener('drop', (event) => note(event.dataTransfer.files))
</script>`

test('files that are chosen or dropped tell the page their path', { timeout: 60_000 }, async () => {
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
  for (const type of ['dragEnter', 'dragOver', 'drop'] as const)
    await hand.send('Input.dispatchDragEvent', { type, x: 50, y: 80, data })
  await expect.poll(() => window.eval('heard')).toEqual([[files[0]], files])
  await end()
})
