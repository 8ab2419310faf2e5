export { globalMessageClient } from './globalMessageClient'
export { belowToolbar, type GlobalMessageOptions } from './globalMessages'
