import { paramsToObj, parseObjectFromParams, placeInArea } from '@shared/window-geometry'
import type { ShellWindow, WindowPlan } from '@shell/types'
import { sizeOnceDrawn } from './appearOnceDrawn'
import type { ChildPosition, PlacementProvider } from './types'

/** A narrower window is one whose page finds its own width. */
const smallestPagePx = 100

interface Surroundings {
  windowIcon?: string
  placement?: PlacementProvider
  /** The native window of a window key, if it is open. */
  findWindow(key: string): ShellWindow | undefined
}

/** What a child's features say beyond the sizes and flags that the shell reads itself. */
export function planChildWindow(features: string, around: Surroundings): Partial<WindowPlan> {
  const asked = paramsToObj(features)
  const position = parseObjectFromParams<ChildPosition>(asked.position)
  // A window that fills the screen has to become smaller with it.
  const hasLeastSize = asked.resizable === 'true' && asked.fullscreen !== 'true'
  const pageSize = sizeOnceDrawn(asked)
  return {
    parent: asked.parentCKey ? around.findWindow(asked.parentCKey) : undefined,
    icon: around.windowIcon,
    // A notification stays above the other windows of a Linux desktop.
    ...(asked.type === 'notification' && { alwaysOnTop: true }),
    ...(hasLeastSize && { minWidth: Number(asked.width), minHeight: Number(asked.height) }),
    ...(position &&
      position.width > smallestPagePx && { pageSize: { width: position.width, height: position.height } }),
    ...placeOnTargetScreen(asked, position, around.placement),
    ...(pageSize && { width: 0, height: 0, pageSize }),
  }
}

function placeOnTargetScreen(
  asked: Record<string, string>,
  position?: ChildPosition,
  placement?: PlacementProvider,
): Partial<WindowPlan> {
  if (!placement || !position || asked.resizeToCrossScreen === 'true' || position.showInPrimary) return {}
  const { x: left, y: top } = placeInArea(position, placement.getTargetScreen().workArea, position)
  return { left, top, width: Number(asked.width), height: Number(asked.height) }
}
