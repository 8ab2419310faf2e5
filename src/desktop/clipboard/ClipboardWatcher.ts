/*
 * Runs a companion program and turns the lines it prints into update events. `startServer`
 * replaces a process that is still running and waits until the new one has spawned; `stopServer`
 * kills it and drops the listeners. The `program` field names the process whose lines count.
 */
import type { Unsubscribe } from '@shared/exposed'
import type { Logger } from '@shared/logger'
import { Emitter } from '@shared/registry'
import type { ChildProcess } from 'node:child_process'
import { createInterface } from 'node:readline'
import { companionProgram, startCompanion } from '../transfers'

const tag = 'clipboardUpdateServer'
/**
 * On these, `startServer` succeeds without a process, and listeners are never called.
 */
const withoutWatcher = ['arm64', 'loong64']

/** A program that prints a line whenever the system clipboard changes. */
export class ClipboardWatcher {
  private program?: ChildProcess
  private readonly updates = new Emitter<void>()

  constructor(
    private readonly companionFolder: string,
    private readonly logger: Logger,
    private readonly arch: string = process.arch,
  ) {}

  /** Resolves once the program runs, or at once on machines that have none. */
  async startServer(): Promise<void> {
    if (withoutWatcher.includes(this.arch)) return this.logger.info(tag, `arch ${this.arch} not support `)
    this.kill()
    const path = companionProgram(this.companionFolder, 'clipboardService', 'clipboard-event-handler')
    this.logger.info(tag, 'start', path)
    const program = startCompanion(path, [], { stdio: ['ignore', 'pipe', 'ignore'] })
    this.program = program
    createInterface({ input: program.stdout! }).on('line', (line) => {
      // Lines still buffered from a process that was stopped or replaced are dropped here.
      if (line.trim() !== 'CLIPBOARD_CHANGE' || this.program !== program) return
      this.logger.info(tag, 'clipboard change')
      this.updates.emit()
    })
    program.on('close', () => this.logger.info(tag, 'close'))
    await new Promise<void>((resolve, reject) => {
      program.once('spawn', resolve)
      // Stays registered after the start, since Node throws an `error` event that nobody handles.
      // The late `reject` then has no effect.
      program.on('error', (error) => {
        this.logger.error(tag, 'start error', error)
        reject(error)
      })
    })
    this.logger.info(tag, 'start success')
  }

  /** Also forgets everybody who listened. */
  stopServer() {
    this.kill()
    this.updates.clear()
  }

  onUpdate(listener: () => void): Unsubscribe {
    this.updates.on(listener)
    return () => this.updates.off(listener)
  }

  private kill() {
    const { program } = this
    if (!program) return
    // Cleared before the kill, so that nothing the process still prints gets through.
    this.program = undefined
    this.logger.info(tag, 'clipboardServer stopServer', program.pid)
    try {
      program.kill()
    } catch (error) {
      this.logger.error(tag, 'clipboardServer stop error', error)
    }
  }
}
