import type { TeachingActivityState, TeachingActivityType } from '@pages/classroom'
import { GlobalStore } from '@pages/stores/global'

const presents = ({ memberList }: TeachingActivityState, teachingDeviceUid: string | undefined) =>
  memberList.some((member) => member.isUp && member.teachingDeviceUid === teachingDeviceUid)

/** The activities that show the device's screen to others. */
export const usePresentedTypes = (teachingDeviceUid: string): TeachingActivityType[] =>
  GlobalStore((state) =>
    state.teachingActivityStates.filter((activity) => presents(activity, teachingDeviceUid)).map(({ type }) => type),
  )

export const useIsPresenting = (teachingDeviceUid: string | undefined, presentedType: TeachingActivityType) =>
  GlobalStore((state) =>
    state.teachingActivityStates.some(
      (activity) => activity.type === presentedType && presents(activity, teachingDeviceUid),
    ),
  )
