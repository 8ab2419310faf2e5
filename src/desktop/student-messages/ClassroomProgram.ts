/*
 * Runs the classroom program as a child process and, on Windows, starts it again five seconds
 * after it ends. The current child is the state that the methods share: starting does nothing
 * while there is one, and events of any other child are ignored. Closing cancels a waiting restart
 * as well as the running program.
 */
import type { Logger } from '@shared/logger'
import { type ChildProcess, spawn } from 'node:child_process'
import { join } from 'node:path'

const restartDelayMs = 5000

/** The classroom service's own program, on machines where it isn't started with the system. */
export class ClassroomProgram {
  private child?: ChildProcess
  private restartTimer?: NodeJS.Timeout
  private ends = 0
  /** Windows restarts the program each time that it ends, other systems every tenth time. */
  private readonly endsBeforeRestart: number

  constructor(
    private readonly folder: string,
    private readonly logger: Logger,
    private readonly platform: string = process.platform,
  ) {
    this.endsBeforeRestart = platform === 'win32' ? 1 : 10
  }

  start() {
    if (this.child) return
    const path = join(this.folder, this.platform === 'win32' ? 'quendal.exe' : 'quendal')
    this.logger.info('start cpp services, path:', path)
    const child = spawn(path, { cwd: this.folder, stdio: 'ignore' })
    this.child = child
    child.on('spawn', () => this.logger.info('start ykrCppServer success'))
    child.on('error', (error) => {
      this.logger.error('start ykrCppServer error', error)
      this.tryRestart(child)
    })
    child.on('exit', () => {
      this.logger.error('ykrCppServer close')
      this.tryRestart(child)
    })
  }

  close() {
    clearTimeout(this.restartTimer)
    this.restartTimer = undefined
    this.stop()
  }

  private tryRestart(child: ChildProcess) {
    // A failed start and an exit both lead here. On Windows the first of them is enough, as 1 < 1
    // is false.
    if (this.child !== child || ++this.ends < this.endsBeforeRestart) return
    this.stop()
    this.restartTimer = setTimeout(() => {
      this.restartTimer = undefined
      this.logger.info('ykrCppServer restart after ', restartDelayMs)
      this.ends = 0
      this.start()
    }, restartDelayMs)
  }

  private stop() {
    const { child } = this
    if (!child) return
    // Cleared before the kill, so that the exit which the kill brings about is logged but starts
    // no new child.
    this.child = undefined
    this.logger.info('kill ykrCppServer', child.pid)
    try {
      child.kill()
    } catch (error) {
      this.logger.error('close ykrCppServer error', error)
    }
  }
}
