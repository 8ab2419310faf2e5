import { TeachingActivityType } from '@pages/classroom'
import type { GlobalState } from '@pages/stores/global'

/** The folder that the running collection of homework fills. */
export function findCollectingDir({ teachingActivityStates }: Pick<GlobalState, 'teachingActivityStates'>) {
  const collection = teachingActivityStates.find(({ type }) => type === TeachingActivityType.homework)
  return (collection?.data as { dirUid?: string } | undefined)?.dirUid
}
