import { sameValue } from '@pages/stores'
import { GlobalStore } from '@pages/stores/global'

/** The activities of the running class; whoever uses it is drawn again with each change. */
export const useActivityStates = () => ({
  teachingActivities: GlobalStore((state) => state.teachingActivityStates, sameValue),
})
