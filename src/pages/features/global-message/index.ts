export { globalMessageClient } from './globalMessageClient'
export type { GlobalMessageOptions } from './globalMessages'
