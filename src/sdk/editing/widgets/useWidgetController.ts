import { useEffect, useState, useSyncExternalStore } from 'react'
import { Emitter } from '../../kernel/base/Emitter'
import type { WidgetController, WidgetViewContext } from '../../kernel/ids/WidgetConfig'

/** The state of a widget's view, which the controller may change too. The controller learns of it in the first render. */
export function useWidgetController<State extends object>(controller: WidgetController, firstState: State) {
  const [view] = useState(() => {
    let state = firstState
    const changed = new Emitter()
    const context: WidgetViewContext<State> = {
      getViewState: () => state,
      updateViewState(change) {
        state = { ...state, ...change }
        changed.fire()
      },
    }
    controller.initialize(context as unknown as WidgetViewContext)
    const subscribe = (listener: () => void) => {
      const subscription = changed.event(listener)
      return () => subscription.dispose()
    }
    return { ...context, subscribe }
  })
  useEffect(() => () => controller.dispose(), [controller])
  return [useSyncExternalStore(view.subscribe, view.getViewState), view.updateViewState] as const
}
