import { useSyncExternalStore } from 'react'
import type { TopicController } from '../../TopicController'
import { topicEvents } from '../../topicEvents'

function subscribe(listener: () => void) {
  const subscription = topicEvents.onRelationCreating(listener)
  return () => subscription.dispose()
}

/** The node from which the user is drawing a relation line, if any. */
export function useRelationStart(topic: TopicController): string | undefined {
  return useSyncExternalStore(subscribe, () => topic.getRelationStart())
}
