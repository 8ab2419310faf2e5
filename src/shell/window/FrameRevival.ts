import type { Session } from '../control/ControlLink.ts'

/** A page that needs more memory than there is would lose its process on and on. */
const leastGapMs = 30_000

/**
 * The embedded pages that have a process of their own. When it is lost, nothing but a grey field is left of the page, and
 * messages of the page around it lead nowhere.
 */
export class FrameRevival {
  /** By target id, which is the frame's id too: the page or frame around it. */
  private readonly around = new Map<string, Session>()
  /** When those that were lost may be loaded next. */
  private readonly nextAt = new Map<string, number>()

  add(id: string, around: Session) {
    this.around.set(id, around)
  }

  delete(id: string) {
    this.around.delete(id)
  }

  /** Has the page around it load it anew, from its first address on. */
  revive(id: string) {
    const around = this.around.get(id)
    if (!around) return
    const waitMs = Math.max((this.nextAt.get(id) ?? 0) - Date.now(), 0)
    this.nextAt.set(id, Date.now() + waitMs + leastGapMs)
    console.error('An embedded page has lost its process. It is loaded again.')
    // The page around it may be closed by then.
    setTimeout(() => loadAgain(around, id).catch(() => {}), waitMs).unref()
  }
}

async function loadAgain(around: Session, frameId: string) {
  const { backendNodeId } = await around.send('DOM.getFrameOwner', { frameId })
  const { object } = await around.send('DOM.resolveNode', { backendNodeId })
  const functionDeclaration = 'function () { this.src = this.src }'
  await around.send('Runtime.callFunctionOn', { objectId: object.objectId, functionDeclaration })
}
