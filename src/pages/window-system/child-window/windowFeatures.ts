import { encodeRecord, objToParams, type WindowBox } from '@shared/window-geometry'
import type { ChildWindowProps } from '../types'

/** The feature string by which the desktop process builds the native window. Later entries win over earlier ones. */
export function buildWindowFeatures(options: ChildWindowProps, box: WindowBox, isLinux: boolean): string {
  const { titleBarOverlay, webPreferences, windowProtectionPolicy, ...native } = options.windowOpenNativeOptions ?? {}
  return objToParams({
    alwaysOnTop: Boolean(options.alwaysTop),
    movable: Boolean(options.movable),
    safeMovePaddingBound: encodeRecord(options.safeMovePaddingBound),
    resizable: false,
    transparent: true,
    frame: false,
    fullscreen: false,
    fullscreenable: false,
    ...native,
    windowProtectionPolicy: encodeRecord(windowProtectionPolicy),
    titleBarOverlay: encodeRecord(titleBarOverlay),
    webPreferences: encodeRecord(webPreferences),
    top: box.top,
    left: box.left,
    width: options.readyToShow ? 0 : box.width,
    height: options.readyToShow ? 0 : box.height,
    position: encodeRecord({ ...options.position, width: box.width, height: box.height }),
    backgroundColor: backgroundColor(options, isLinux),
  })
}

/** A window that waits for its page shows white meanwhile, unless its declaration says otherwise. */
function backgroundColor({ windowOpenNativeOptions: native, readyToShow }: ChildWindowProps, isLinux: boolean) {
  if (native && 'backgroundColor' in native) return native.backgroundColor || undefined
  return readyToShow && isLinux ? 'white' : undefined
}
