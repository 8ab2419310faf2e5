import { spawn } from 'node:child_process'
import { rm } from 'node:fs/promises'
import { join } from 'node:path'
import { deferred } from '../deferred.ts'
import { InstanceLock } from '../instance/InstanceLock.ts'
import { Notifier } from '../Notifier.ts'
import type { LaunchOptions, ShellApp, UserFolder } from '../types.ts'
import { makeOwnFolder, makePrivateFolder, setAsideWhatIsClosed } from './privateFolder.ts'
import { userFolder } from './userFolders.ts'

/** Start and end of the desktop process as an app of the user's desktop. */
export class App implements ShellApp {
  readonly name: string
  readonly version: string
  private readonly started = deferred()
  readonly ready = this.started.promise
  private readonly instance: InstanceLock
  private readonly events = new Notifier<{ 'before-quit': [] }>()
  private readonly onSignal = () => void this.quit()
  private next: { path: string; args: string[] } | undefined
  private ending: Promise<void> | undefined

  constructor(
    private readonly options: LaunchOptions,
    /** Resolves when the browser's process runs; `ready` does when windows can be opened. */
    private readonly start: () => Promise<{ ready: Promise<void> }>,
    private readonly end: () => Promise<void>,
  ) {
    this.name = options.name
    this.version = options.version
    // Everything that the app writes for itself lies below it, beginning with the log.
    makePrivateFolder(options.profile)
    setAsideWhatIsClosed(options.profile)
    this.instance = new InstanceLock(options.profile)
    // Whoever awaits `ready` hears of the failure; the process must not end because nobody does.
    this.ready.catch(() => {})
  }

  async lock(onSecondStart: (args: string[]) => void): Promise<boolean> {
    if (!(await this.instance.take(process.argv.slice(2), onSecondStart))) return false
    for (const signal of ['SIGTERM', 'SIGINT', 'SIGHUP'] as const) process.once(signal, this.onSignal)
    await this.clearTemp()
    // The browser takes longest to start, so its process goes before anything else that the app starts now.
    await this.start().then(
      ({ ready }) => void ready.then(this.started.resolve, this.started.reject),
      this.started.reject,
    )
    return true
  }

  path(folder: UserFolder) {
    if (folder === 'userData') return this.options.profile
    return folder === 'temp' ? join(this.options.profile, 'temp') : userFolder(folder)
  }

  onBeforeQuit(listener: () => void) {
    return this.events.on('before-quit', listener)
  }

  async quit() {
    if (!this.ending) this.events.emit('before-quit')
    await this.exit(0)
  }

  exit(code: number) {
    return (this.ending ??= this.finish(code))
  }

  relaunch(path = process.execPath, args = [...process.execArgv, ...process.argv.slice(1)]) {
    this.next = { path, args }
  }

  /** An earlier run may have been killed, and nobody else clears this folder. */
  private async clearTemp() {
    await rm(this.path('temp'), { recursive: true, force: true }).catch((error: unknown) =>
      console.error('Temporary files of the last run were not deleted:', error),
    )
    makeOwnFolder(this.path('temp'))
  }

  private async finish(code: number) {
    for (const signal of ['SIGTERM', 'SIGINT', 'SIGHUP'] as const) process.off(signal, this.onSignal)
    await this.end()
    this.instance.release()
    if (this.next) spawn(this.next.path, this.next.args, { detached: true, stdio: 'ignore' }).unref()
    const { exit = process.exit } = this.options
    exit(code)
  }
}
