/*
 * Checks that a window whose picture never arrives neither delays the pictures of other windows
 * nor is given up for good.
 */
import { FakeShell } from '@shell/testing/FakeShell'
import { existsSync } from 'node:fs'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test, vi } from 'vitest'
import { takePictures } from './takePictures'

test('a window without a picture holds up no other, and is asked again', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'pictures-'))
  const shell = new FakeShell()
  const still = await shell.open({ url: 'about:blank', name: 'still' })
  // This promise never settles, so only the time limit in takePictures can free the window for the
  // second request awaited below.
  const asked = vi.spyOn(still, 'picture').mockReturnValue(new Promise(() => {}))
  const timer = takePictures(shell, folder)
  onTestFinished(async () => {
    clearInterval(timer)
    await rm(folder, { recursive: true })
  })

  await shell.open({ url: 'about:blank', name: 'later' })
  await vi.waitUntil(() => existsSync(join(folder, 'later.png')))
  await vi.waitUntil(() => asked.mock.calls.length === 2)
  expect(existsSync(join(folder, 'still.png'))).toBe(false)
})
