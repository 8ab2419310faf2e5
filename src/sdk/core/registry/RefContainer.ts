/*
 * Keeps the React refs of page elements by id and logs what happens to them. A ref is an object
 * whose content React fills in and empties, so finding one here does not mean that its element is
 * mounted.
 */
import type { RefObject } from 'react'
import { inject, injectable } from '../../kernel/di/container'
import { ILogService, LoggerName, type Logger } from '../../kernel/ids/ILogService'
import type { IRefContainer } from '../../kernel/ids/IRefContainer'

@injectable()
export class RefContainer implements IRefContainer {
  private refs = new Map<string, RefObject<HTMLElement>>()
  private logger: Logger

  constructor(@inject(ILogService) logService: ILogService) {
    this.logger = logService.getLogger(LoggerName.REF_CONTAINER)
  }

  getRef(id: string) {
    const ref = this.refs.get(id)
    // A miss is logged and returned as undefined, so callers have to check.
    if (!ref) this.logger.warn(`can not find ref by id: ${id}`)
    return ref
  }

  saveRef(id: string, ref: RefObject<HTMLElement>) {
    // A second ref under the same id replaces the first; the warning is the one sign of it, since
    // the result is true either way.
    if (this.refs.has(id)) this.logger.warn(`ref with id: ${id} has been saved, update it`)
    else this.logger.info(`save ref with id: ${id}`)
    this.refs.set(id, ref)
    return true
  }

  removeRef(id: string) {
    this.refs.delete(id)
    this.logger.info(`remove ref with id: ${id}`)
  }
}
