import { GlobalStore } from '@pages/stores/global'
import { getTeacherUid } from './getTeacherUid'

/** Whether that is the uid of the teacher at this computer. */
export const isDiscussionSelf = (uid: string) => uid === getTeacherUid(GlobalStore.get())
