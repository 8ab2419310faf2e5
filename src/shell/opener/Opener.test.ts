import { writeProgram } from '@shell/testing/writeProgram'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { Opener } from './Opener'

test('a program that fails only after a while is told, too', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'opener-'))
  onTestFinished(() => rm(folder, { recursive: true }))
  const program = join(folder, 'program')
  writeProgram(program, 'sleep 0.8; exit 3')
  await expect(new Opener(program).path(folder)).rejects.toThrow('No program of this machine opens')
})
