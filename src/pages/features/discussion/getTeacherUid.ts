import type { GlobalState } from '@pages/stores/global'

/** Without login the teacher is this computer. */
export const getTeacherUid = ({ userInfo, device }: Pick<GlobalState, 'userInfo' | 'device'>) =>
  userInfo?.userId ?? device.deviceId
