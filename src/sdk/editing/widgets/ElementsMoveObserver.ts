/*
 * Gathers element moves, element state changes, slide zoom and position changes and history
 * changes into one stream for its listeners. Transform events pass straight through with their
 * kind, while slide and history events go through a debounce and carry the ids last given to
 * `updateElement`. Listeners are called synchronously, in the order they subscribed.
 */
import { debounce } from 'lodash-es'
import type { IDisposable } from '../../kernel/base/Disposable'
import type { IHistoryService } from '../../kernel/ids/IHistoryService'
import type { ISlideService } from '../../kernel/ids/ISlideService'
import type { ITransformService } from '../../kernel/ids/ITransformService'
import type { ElementModel } from '../../model/ElementModel'

/** False: an element, the slide or the undo history has changed. */
export type MoveKind = 'moving' | 'startMove' | 'endMove' | false

type MoveListener = (elementIds: string[], kind: MoveKind) => void

interface MoveSources {
  transformService: ITransformService
  slideService: ISlideService
  historyService: IHistoryService
}

/** Tells of everything that moves widgets. Lives as long as the page. */
export class ElementsMoveObserver {
  private observers: MoveListener[] = []
  private elements: string[] = []
  private disposables = new Map<string, IDisposable>()

  constructor({ transformService, slideService, historyService }: MoveSources) {
    transformService.onTransformChange(({ modelIds }) => this.notify(modelIds, 'moving'))
    transformService.onElementStartMove((ids) => this.notify(ids, 'startMove'))
    // Comes with an empty list, so a listener can't match it to an element by id.
    transformService.onElementEndOnceMove(() => this.notify([], 'endMove'))

    // The first change of a burst counts at once, the others together.
    const notifySoon = debounce((ids: string[]) => this.notify(ids), 0, { leading: true, trailing: true })
    const notifyAll = () => void notifySoon(this.elements)
    slideService.onSlideZoomChange(notifyAll)
    slideService.onSlidePositionChange(notifyAll)
    historyService.onSlideActionChange(notifyAll)
  }

  subscribe(listener: MoveListener) {
    // A new array instead of a push, so a `notify` already looping over the old one is unaffected.
    this.observers = [...this.observers, listener]
  }

  unsubscribe(listener: MoveListener) {
    const index = this.observers.indexOf(listener)
    // An unknown listener gives index -1, which matches no position, so nothing is removed; one
    // subscribed twice loses only its first entry.
    this.observers = this.observers.filter((_, position) => position !== index)
  }

  /** Watches these elements, and no others. */
  updateElement(models: (ElementModel | undefined)[]) {
    const present = models.filter((model) => model !== undefined)
    const ids = present.map(({ id }) => id)
    // Ids that stay keep their subscription: with a and b watched and b and c given, a is
    // disposed, b is left alone and c is added below.
    for (const [id, watch] of this.disposables) {
      if (ids.includes(id)) continue
      watch.dispose()
      this.disposables.delete(id)
    }
    for (const { id, data } of present)
      if (!this.disposables.has(id))
        this.disposables.set(
          id,
          data.onStateChange(() => this.notify([id])),
        )
    this.elements = ids
  }

  notify(elementIds: string[], kind: MoveKind = false) {
    for (const listener of this.observers) listener(elementIds, kind)
  }
}
