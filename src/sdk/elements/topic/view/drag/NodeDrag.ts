import { throttle } from 'lodash-es'
import { Emitter } from '../../../../kernel/base/Emitter'
import { getPointDistance } from '../../../../kernel/base/paperGeometry'
import type { Point } from '../../../../kernel/base/PositionInfo'
import { serviceAccessor } from '../../../../kernel/di/serviceAccessor'
import type { TopicController } from '../../TopicController'
import { findDropTarget, type DropTarget } from './findDropTarget'

/** On the page, px. A pointer that moves less only clicks. */
const CLICK_RANGE = 24
const MOVE_INTERVAL_MS = 30

export interface DragPreview {
  /** As it is drawn in the map. */
  pressedBox: HTMLElement
  /** The pointer, from the centre of the root. */
  point: Point
  /** Missing where the nodes can't be dropped. */
  target?: DropTarget
}

const nothing: readonly string[] = []

/** Takes nodes of a map to another place in it, with their branches. Views draw what it tells of. */
export class NodeDrag {
  private readonly changed = new Emitter()
  private draggedIds = nothing
  private preview?: DragPreview

  constructor(private readonly topic: TopicController) {}

  readonly subscribe = (listener: () => void) => {
    const subscription = this.changed.event(listener)
    return () => subscription.dispose()
  }

  readonly getDraggedIds = () => this.draggedIds
  readonly getPreview = () => this.preview

  /** Follows the pointer until the button is released. */
  press(nodeId: string, pressedBox: HTMLElement, start: MouseEvent) {
    const pressing = new AbortController()
    const { signal } = pressing
    const pagePoint = ({ pageX: x, pageY: y }: MouseEvent) => ({ x, y })
    const move = throttle(
      (event: MouseEvent) => {
        if (this.draggedIds.length > 0) this.show({ pressedBox, ...this.findPlace(event) })
        else if (getPointDistance(pagePoint(start), pagePoint(event)) > CLICK_RANGE) this.start(nodeId)
      },
      MOVE_INTERVAL_MS,
      { trailing: false },
    )
    const release = (event: MouseEvent) => {
      pressing.abort()
      this.drop(event)
    }
    document.addEventListener('mousemove', move, { signal })
    document.addEventListener('mouseup', release, { signal, capture: true })
    // The drag begins anew when the pointer comes back with the button held.
    document.body.addEventListener('mouseleave', () => this.end(), { signal })
    const undoing = serviceAccessor.historyService.giveUpByUndo(() => {
      pressing.abort()
      this.end()
    })
    signal.addEventListener('abort', () => undoing.dispose())
  }

  private start(nodeId: string) {
    this.draggedIds = this.topic.getDragNode(nodeId)
    this.changed.fire()
  }

  private show(preview: DragPreview) {
    this.preview = preview
    this.changed.fire()
  }

  private findPlace(event: MouseEvent): Pick<DragPreview, 'point' | 'target'> {
    const point = this.topic.pointInMap(event)
    const target = findDropTarget(this.topic.getLayout(), this.topic.getMindType(), point)
    // No node goes into its own branch.
    return target && this.draggedIds.includes(target.node.nodeId) ? { point } : { point, target }
  }

  private drop(event: MouseEvent) {
    const { draggedIds } = this
    if (draggedIds.length === 0) return
    const { point, target } = this.findPlace(event)
    this.end()
    if (target) this.topic.appendNode([...draggedIds], { type: target.type, targetId: target.node.nodeId }, point)
  }

  private end() {
    if (this.draggedIds.length === 0) return
    this.draggedIds = nothing
    this.preview = undefined
    this.changed.fire()
  }
}
