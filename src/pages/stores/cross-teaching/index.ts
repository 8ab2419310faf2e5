export { CrossTeachingStore } from './crossTeachingStore'
export type * from './types'
