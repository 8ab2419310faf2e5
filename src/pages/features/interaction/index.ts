export type { InteractionInfo } from './createInteractionState'
export { InteractionStore } from './interactionStore'
