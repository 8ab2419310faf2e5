export { GlobalStore } from './globalStore'
export type * from './types'
export * from './windowHelpers'
