import { type ChildProcess, spawn, type SpawnOptions } from 'node:child_process'
import { join, resolve } from 'node:path'

/** Path of a program that comes with the app, such as "accService/dravo-poxlan". */
export function companionProgram(
  companionFolder: string,
  folder: string,
  name: string,
  { platform, arch, env, cwd }: Pick<typeof process, 'platform' | 'arch' | 'env' | 'cwd'> = process,
): string {
  const file = platform === 'win32' ? `${name}.exe` : name
  if (env.ENV !== 'dev') return join(companionFolder, folder, file)
  // Developers keep the programs of every platform beside their checkout.
  return resolve(cwd(), '../../services', platform, platform === 'linux' ? arch : '', folder, file)
}

const running = new Set<ChildProcess>()

process.on('exit', () => {
  for (const program of running) program.kill()
})

/** Starts a program that ends with the app at the latest, however the app ends. */
export function startCompanion(path: string, args: string[], options: SpawnOptions): ChildProcess {
  const program = spawn(path, args, options)
  running.add(program)
  program.once('exit', () => running.delete(program))
  return program
}
