import type { ClipboardSendResult, ShareProgress } from '@shared/channels/clipboard'
import { writeProgram } from '@shell/testing/writeProgram'
import { appendFile, mkdir, readFile, writeFile } from 'node:fs/promises'
import { basename, dirname, join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { createStorageDriver } from '../../../standins/storage-driver/storageDriver'
import { type RunningStandIn, startStandIn } from '../../../standins/testing'
import { startTransfers } from '../transfers/testing'
import { ClipboardService } from './ClipboardService'

let transfers: Awaited<ReturnType<typeof startTransfers<RunningStandIn>>>
let clipboard: ClipboardService
let sent: ClipboardSendResult[]

beforeEach(async () => {
  transfers = await startTransfers((folder) => startStandIn(createStorageDriver({ folder })))
  const { folder, uploads, downloads, shell, logger } = transfers
  // A watcher that reports what the test writes into a file.
  const watcher = join(folder, 'clipboardService/clipboard-event-handler')
  await writeFile(join(folder, 'changes'), '')
  // `-n +1` prints the file from its first line, so a change appended before `tail` has opened it
  // isn't lost.
  writeProgram(watcher, `exec tail -n +1 -s 0.01 -f "${folder}/changes"`)
  clipboard = new ClipboardService(uploads, downloads, shell, { companionFolder: folder }, logger)
  await clipboard.start()
  sent = []
  clipboard.onRequestSendFinished((content) => sent.push(content))
})
afterEach(async () => {
  await clipboard.stop()
  await transfers.end()
})

const reportChanges = (count = 1) => appendFile(join(transfers.folder, 'changes'), 'CLIPBOARD_CHANGE\n'.repeat(count))

/** Resolves when the service knows of the change. */
async function copy(content: { text?: string; files?: string[] }) {
  // Both kinds are reset, or files of an earlier copy would win over a new text.
  Object.assign(transfers.shell.clipboard, { text: '', files: [], ...content })
  // Listens before the change is reported, otherwise the event could pass unheard.
  const noticed = new Promise<void>((resolve) => {
    const off = clipboard.onClipboardUpdate(() => (off(), resolve()))
  })
  await reportChanges()
  await noticed
}

/**
 * The content defaults to the name, so a file's size is the length of the name given here.
 */
async function file(name: string, content = name) {
  const path = join(transfers.folder, name)
  await mkdir(dirname(path), { recursive: true })
  await writeFile(path, content)
  return path
}

test('a text of 1024 characters travels in the message, a longer one as a file', async () => {
  expect(await clipboard.requestSend()).toBe(false)
  const text = 'x'.repeat(1024)
  await copy({ text })
  expect(await clipboard.requestSend()).toBe(true)
  // Copying the same text again succeeds but adds nothing to `sent`.
  await copy({ text })
  expect(await clipboard.requestSend()).toBe(true)
  expect(sent).toEqual([{ type: 'text', data: { text } }])

  // 1025 characters, one above the limit, so only a `fileCid` is announced.
  await copy({ text: `${text}y` })
  expect(await clipboard.requestSend()).toBe(true)
  const { fileCid } = sent[1].data as { fileCid: string }
  expect(await clipboard.receiveTextFile(fileCid)).toBe(true)
  expect(transfers.shell.clipboard.text).toBe(`${text}y`)
})

test('copied files are offered once, folders are not', async () => {
  const files = [await file('a%20b.txt'), await file('lesson/c.txt')]
  const progress: ShareProgress[] = []
  clipboard.onSendProgress((value) => progress.push(value))
  // The folder is copied along with the files and must be missing from the result. The sizes are
  // the lengths of 'a%20b.txt' (9) and 'lesson/c.txt' (12), 21 in all.
  await copy({ files: [...files, join(transfers.folder, 'lesson')] })
  expect(await clipboard.requestSend()).toBe(true)
  expect(sent).toMatchObject([
    {
      type: 'file',
      data: {
        fileArray: [
          { fileName: 'a%20b.txt', fileSize: 9 },
          { fileName: 'c.txt', fileSize: 12 },
        ],
      },
    },
  ])
  expect(progress.at(-1)).toEqual({ totalSize: 21, transferSize: 21, progress: 1 })

  // Same contents, hence the same cids as last time: nothing is announced.
  await copy({ files })
  expect(await clipboard.requestSend()).toBe(false)
  await copy({ files: [join(transfers.folder, 'lesson')] })
  expect(await clipboard.requestSend()).toBe(false)
})

test('received files are ready to paste, also two of one name, and gone when the sharing ends', async () => {
  await copy({ files: [await file('one/a.txt', '1'), await file('two/a.txt', '2')] })
  await clipboard.requestSend()
  const { fileArray } = (sent[0] as Extract<ClipboardSendResult, { type: 'file' }>).data
  // A name with a foreign path in front; only its last part may reach the disk. Both files are
  // then called a.txt, so the second becomes 'a (1).txt'.
  const fromWindows = fileArray.map((each) => ({ ...each, fileName: `C:\\Users\\..\\${each.fileName}` }))
  expect(await clipboard.receiveFiles(fromWindows)).toBe(true)

  // A copy of the list, because `stop` changes the clipboard.
  const paths = [...transfers.shell.clipboard.files]
  expect(paths.map((path) => basename(path))).toEqual(['a.txt', 'a (1).txt'])
  expect(await Promise.all(paths.map((path) => readFile(path, 'utf8')))).toEqual(['1', '2'])

  await clipboard.stop()
  await expect(readFile(paths[0])).rejects.toThrow()
  expect(transfers.shell.clipboard).toMatchObject({ text: '', files: [] })
})

test('a text received from a student is not sent back, but what is copied right after it is', async () => {
  expect(await clipboard.receiveText('from a student')).toBe(true)
  let updates = 0
  clipboard.onClipboardUpdate(() => updates++)
  // Stands for the report of the service's own write, which must be swallowed. The one from `copy`
  // is the first to count, hence a single update.
  await reportChanges()
  await copy({ text: 'from the teacher' })
  expect(updates).toBe(1)
  await clipboard.requestSend()
  expect(sent).toEqual([{ type: 'text', data: { text: 'from the teacher' } }])
})

test('files received from a student count although the clipboard reports them before it has answered', async () => {
  const path = await file('a.txt')
  await copy({ files: [path] })
  await clipboard.requestSend()
  const { fileArray } = (sent[0] as Extract<ClipboardSendResult, { type: 'file' }>).data
  const { writeFiles } = transfers.shell.clipboard
  // The report comes 100 ms before the write is done. If the service raised its flag only after
  // writing, this report would cancel the receive and `receiveFiles` would give false.
  transfers.shell.clipboard.writeFiles = async (paths) => {
    await reportChanges()
    await wait(100)
    await writeFiles(paths)
  }
  expect(await clipboard.receiveFiles(fileArray)).toBe(true)
  expect(await clipboard.requestSend()).toBe(false)
})

test('sharing that ends while the clipboard is being read sends nothing', async () => {
  await copy({ files: [await file('a.txt')] })
  // Not awaited: `stop` has to run while `requestSend` is still waiting for the list of files.
  const sending = clipboard.requestSend()
  await clipboard.stop()
  expect(await sending).toBe(false)
  expect(transfers.uploads.listRecords()).toEqual([])
})

test('changes that are reported together all count', async () => {
  await clipboard.receiveText('from a student')
  let updates = 0
  clipboard.onClipboardUpdate(() => updates++)
  // Two lines at once: the first is swallowed as the echo of the received text, the second counts.
  await reportChanges(2)
  await expect.poll(() => updates).toBe(1)
})

test('a new copy ends the transfer of the last one', async () => {
  // The driver answers without tasks, so the upload stays unfinished and can be interrupted.
  await transfers.driver.set({ answers: { 'acc.storageDriver.fileService.upload': { data: { tasks: [] } } } })
  await copy({ text: 'x'.repeat(2000) })
  const sending = clipboard.requestSend()
  // Makes sure that the upload has been recorded before the next copy cancels it.
  await expect.poll(() => transfers.uploads.listRecords()).toHaveLength(1)
  await copy({ text: 'new' })
  expect(await sending).toBe(false)
  expect(transfers.uploads.listRecords()).toEqual([])
})
