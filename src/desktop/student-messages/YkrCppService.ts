/*
 * Joins the link to the classroom service with the pages that use the channel. Outgoing messages
 * are wrapped in a request that names the devices and go through the link. Incoming notifications
 * are sorted by method and handed on through an emitter to whoever listens. The service also owns
 * the classroom program, which runs only between start and close.
 */
import type { Served } from '@shared/channels/channelContract'
import { type MessagingDevice, type YkrCommands, ykrChannel } from '@shared/channels/ykr'
import type { Logger } from '@shared/logger'
import type { Settings } from '@shared/settings'
import { execFile } from 'node:child_process'
import { EventEmitter } from 'node:events'
import { join } from 'node:path'
import { serveChannel } from '../channels'
import { fromStudent, injectWsService, type WsService } from '../classroom-link'
import { injectLogger, type LoggerService } from '../logging'
import { injectSettings } from '../startup/desktopSettings'
import { ClassroomProgram } from './ClassroomProgram'

type Handler = (message: any, sender: MessagingDevice) => void

const fromTeacher = 'generic.forward.teacherRequest.notify'

/** Carries messages between the teacher's pages and the student devices. */
@injectWsService
@injectSettings
@injectLogger
export class YkrCppService implements Served<YkrCommands> {
  private readonly folder: string
  private readonly logger: Logger
  private readonly program: ClassroomProgram
  /**
   * Zero lifts Node's limit on listeners, so many of them on one event bring no warning about a
   * leak.
   */
  private readonly events = new EventEmitter().setMaxListeners(0)

  constructor(
    private readonly ws: Pick<WsService, 'call' | 'on'>,
    { companionFolder }: Pick<Settings, 'companionFolder'>,
    logger: Logger & Pick<LoggerService, 'scope'>,
  ) {
    this.folder = join(companionFolder, 'cppService')
    this.logger = logger.scope('ykrCppService')
    this.program = new ClassroomProgram(this.folder, logger)
    serveChannel(ykrChannel, this)
    ws.on('Message', (message) => {
      // Other pushes are dropped here. The method of a message serves as the event name too, so it
      // must match the name given to listen.
      if (message?.method !== fromStudent && message?.method !== fromTeacher) return
      this.events.emit(message.method, message.param?.data, message.param?.student)
    })
  }

  /**
   * For ['d1', 'd2'] the request holds [{ teachingDeviceUid: 'd1' }, { teachingDeviceUid: 'd2' }].
   * A failed call rejects for the caller, unlike in forwardToTeacher.
   */
  forwardToStudent(method: string, teachingDeviceUids: string[], params: unknown): Promise<any> {
    const students = teachingDeviceUids.map((teachingDeviceUid) => ({ teachingDeviceUid }))
    return this.ws.call('generic.forward.teacherRequest', { students, data: { method, params } })
  }

  forwardToTeacher(method: string, teachingDeviceUid: string, params: unknown) {
    const request = { student: { teachingDeviceUid }, data: { method, params } }
    // Nobody waits for it; the link has logged what went wrong.
    this.ws.call('generic.forward.studentRequest', request).catch(() => {})
  }

  onReceiveStudentNotify = (handler: Handler) => this.listen(fromStudent, handler)
  onReceiveTeacherNotify = (handler: Handler) => this.listen(fromTeacher, handler)

  start() {
    this.program.start()
  }

  close() {
    this.program.close()
  }

  openApp(name: string) {
    // No shell takes part: the name arrives as one argument, with its spaces and quotes unchanged.
    execFile(join(this.folder, 'start_process.sh'), [name], (error) => {
      if (error) this.logger.error('openApp error', name, error)
    })
  }

  private listen(method: string, handler: Handler) {
    this.events.on(method, handler)
    // The caller must keep this function, as it is the way to end the listening. It takes off this
    // handler alone.
    return () => void this.events.off(method, handler)
  }
}
