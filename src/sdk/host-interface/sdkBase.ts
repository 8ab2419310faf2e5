// For code outside of the SDK. Inside it, import the file itself: a list like this one leads to import cycles.
import { PaperOffset } from 'paperjs-offset'
import { Disposable } from '../kernel/base/Disposable'
import { DisposableComponent } from '../kernel/base/DisposableComponent'

export { CursorManager } from '../kernel/base/CursorManager'
export { deepClone } from '../kernel/base/deepClone'
export { getDomOffset } from '../kernel/base/getDomOffset'
export { default as paper } from '../kernel/base/paper'
export { RectNibPathBuilder } from '../kernel/base/RectNibPathBuilder'
export { StateDevTool } from '../editing/history/StateDevTool'
export { Disposable }
export const basePieces = { DisposableComponent, Disposable }
export const pathOffset = PaperOffset
export const preventDefault = (event: Event) => event.preventDefault()
export const stopPropagation = (event: Event) => event.stopPropagation()
