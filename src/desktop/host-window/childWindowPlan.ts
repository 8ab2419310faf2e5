import { paramsToObj, parseObjectFromParams, placeInArea } from '@shared/window-geometry'
import type { ShellWindow, WindowPlan } from '@shell/types'
import type { ChildPosition, PlacementProvider } from './types'

interface Surroundings {
  windowIcon?: string
  placement?: PlacementProvider
  /** The native window of a window key, if it is open. */
  findWindow(key: string): ShellWindow | undefined
}

/** What a child's features say beyond the sizes and flags that the shell reads itself. */
export function planChildWindow(features: string, around: Surroundings): Partial<WindowPlan> {
  const asked = paramsToObj(features)
  const isResizable = asked.resizable === 'true'
  return {
    parent: asked.parentCKey ? around.findWindow(asked.parentCKey) : undefined,
    icon: around.windowIcon,
    // A notification stays above the other windows of a Linux desktop.
    ...(asked.type === 'notification' && { alwaysOnTop: true }),
    ...(isResizable && { minWidth: Number(asked.width), minHeight: Number(asked.height) }),
    ...placeOnTargetScreen(asked, around.placement),
  }
}

function placeOnTargetScreen(asked: Record<string, string>, placement?: PlacementProvider): Partial<WindowPlan> {
  const position = parseObjectFromParams<ChildPosition>(asked.position)
  if (!placement || !position || asked.resizeToCrossScreen === 'true' || position.showInPrimary) return {}
  const { x: left, y: top } = placeInArea(position, placement.getTargetScreen().workArea, position)
  return { left, top, width: Number(asked.width), height: Number(asked.height) }
}
