// For code outside of the SDK. Inside it, import the file itself: a list like this one leads to import cycles.
import { PaperOffset } from 'paperjs-offset'
import { Disposable } from './Disposable'
import { DisposableComponent } from './DisposableComponent'

export { CursorManager } from './CursorManager'
export { deepClone } from './deepClone'
export { getDomOffset } from './getDomOffset'
export { default as paper } from './paper'
export { RectNibPathBuilder } from './RectNibPathBuilder'
export { StateDevTool } from '../../model/StateDevTool'
export { Disposable }
export const basePieces = { DisposableComponent, Disposable }
export const pathOffset = PaperOffset
export const preventDefault = (event: Event) => event.preventDefault()
export const stopPropagation = (event: Event) => event.stopPropagation()
