import {
  type Insets,
  paramsToObj,
  parseObjectFromParams,
  transformToChildWindowKey,
  type WindowProtectionPolicy,
} from '@shared/window-geometry'
import type { Shell, ShellWindow, WindowPlan } from '@shell/types'
import type { WindowService } from '../windows'
import { guardDeveloperKeys } from './developerKeys'
import { applyDrag } from './windowDrag'
import {
  windowAlwaysTop,
  windowAsksPage,
  windowCannotClose,
  windowCannotCloseFullscreen,
  windowReCreate,
} from './windowPolicyHelpers'
import { appearOnceDrawn, sizeOnceDrawn } from './appearOnceDrawn'
import type { WindowUtilities } from './windowUtilities'

interface Surroundings {
  shell: Shell
  windows: WindowService
  utilities: WindowUtilities | undefined
  leftMouseIsPressed?: () => boolean
  /** Has the host page open the window of a key. */
  showChildWindow(key: string): void
}

/** Gives a native window that the host page has just opened its key, its drag and its guards. */
export function setUpChildWindow(native: ShellWindow, plan: WindowPlan, around: Surroundings) {
  const frameName = native.name
  const asked = paramsToObj(plan.features ?? '')
  const { url: _, ...options } = plan
  const isDeveloping = process.env.runmode === 'dev'

  applyNativeEffects(native, asked, around.utilities)
  around.windows.registe(undefined, { ...options, key: frameName, dev: asked.dev === 'true' }, native).adopt()
  if (asked.backgroundColor && asked.backgroundColor !== 'white') void native.setBackgroundColor(asked.backgroundColor)
  if (asked.movable === 'true')
    applyDrag(around.shell, native, frameName, {
      margins: parseObjectFromParams<Insets>(asked.safeMovePaddingBound),
      leftMouseIsPressed: around.leftMouseIsPressed,
    })
  const size = sizeOnceDrawn(asked)
  if (size) appearOnceDrawn(native, size)
  protect(native, asked, around)
  guardDeveloperKeys(around.shell, native, isDeveloping)
}

function protect(native: ShellWindow, asked: Record<string, string>, { showChildWindow }: Surroundings) {
  const policy = parseObjectFromParams<WindowProtectionPolicy>(asked.windowProtectionPolicy) ?? {}
  if (asked.alwaysOnTop === 'true' && policy.cannotCloseAlwaysTop)
    windowAlwaysTop(native, { level: asked.alwaysTopLevel })
  if (policy.cannotCloseFullscreen) windowCannotCloseFullscreen(native)
  if (policy.cannotCloseWindowEnable) windowCannotClose(native)
  else windowAsksPage(native)
  if (policy.reCreateAfterClosed) windowReCreate(native, () => showChildWindow(transformToChildWindowKey(native.name)))
}

function applyNativeEffects(native: ShellWindow, asked: Record<string, string>, utilities?: WindowUtilities) {
  if (!utilities) return
  const handle = native.nativeHandle()
  if (asked.attachToDesktop === 'true') utilities.AttachToDesktop?.(handle)
  if (asked.resizeToCrossScreen === 'true') utilities.ResizeWindowForAllMonitor?.(handle)
  const off = native.on('load-finished', () => {
    off()
    if (asked.aero === 'true') utilities.SetWindowBlur?.(handle, true)
    if (asked.hasBorderRadio === 'true') utilities.SetWindowRng?.(handle, true)
    if (asked.shadow === 'true') utilities.SetWindowShadow?.(handle, true)
  })
}
