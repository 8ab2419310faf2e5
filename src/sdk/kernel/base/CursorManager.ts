import { orvuDepsContainer } from '../di/container'
import { IDOMEventListener } from '../ids/IDOMEventListener'
import { Disposable, type IDisposable } from './Disposable'

const REQUEST = 'orvuCursor'

/** The nearest node upwards that asks for a cursor in its attribute "data-orvu-cursor". */
function cursorNodeOf(node: EventTarget | null): HTMLElement | null {
  return (node as Element | null)?.closest?.<HTMLElement>('[data-orvu-cursor]:not([data-orvu-cursor=""])') ?? null
}

/** Shows the cursor that the element under the pointer asks for, or one for the whole stage while a tool needs it. */
export class CursorManager extends Disposable {
  private isLocked = false
  private pointer = { x: 0, y: 0 }
  /** The whole document until the stage mounts. */
  private rootNode?: HTMLElement
  private currentNode?: HTMLElement
  private lastCursor = 'default'
  // Not registered with the store: the manager outlives many mounts of the stage, a store only one disposal.
  private pointerWatch?: IDisposable

  private readonly applyRequest = (event: Event) => this.apply(cursorNodeOf(event.target))

  /** Called whenever the stage mounts, `unRegister` whenever it unmounts. */
  init(rootNode?: HTMLElement) {
    this.unRegister()
    if (rootNode) this.rootNode = rootNode
    this.pointerWatch = orvuDepsContainer.get(IDOMEventListener).addEvent(
      document.body,
      'mousemove',
      ({ clientX, clientY }) => {
        this.pointer = { x: clientX, y: clientY }
      },
      { capture: true },
    )
    this.listeningNode().addEventListener('mousemove', this.applyRequest, true)
  }

  unRegister() {
    this.pointerWatch?.dispose()
    this.pointerWatch = undefined
    this.listeningNode().removeEventListener('mousemove', this.applyRequest, true)
  }

  dispose() {
    this.unRegister()
    super.dispose()
  }

  lockCursor() {
    this.isLocked = true
  }

  unLockCursor() {
    this.isLocked = false
  }

  /** Holds one cursor for the whole stage; without a cursor the elements' own wishes count again. */
  setCursor(cursor?: string) {
    if (cursor) {
      this.lockCursor()
      this.lastCursor = cursor
      this.showOnRoot(cursor)
    } else {
      this.unLockCursor()
      if (this.currentNode) this.currentNode.style.cursor = this.currentNode.dataset[REQUEST] ?? ''
    }
  }

  /** Makes the cursor right under a pointer that rests. */
  refresh() {
    if (this.isLocked) return
    const node = document.elementFromPoint(this.pointer.x, this.pointer.y)
    if (node) this.apply(cursorNodeOf(node))
    else this.showOnRoot('default')
  }

  private listeningNode(): Node {
    return this.rootNode ?? document
  }

  private showOnRoot(cursor: string) {
    const node = this.rootNode ?? document.documentElement
    node.style.cursor = cursor
  }

  private apply(node: HTMLElement | null) {
    if (!node) return
    this.currentNode = node
    if (this.isLocked) {
      node.style.cursor = this.lastCursor
      return
    }
    const wanted = node.dataset[REQUEST]!
    if (node.style.cursor === wanted) return
    node.style.cursor = wanted
    this.lastCursor = wanted
  }
}
