export type { NativeWindow, NativeWindowOptions } from './NativeWindow'
export { injectWindow, WindowService } from './WindowService'
