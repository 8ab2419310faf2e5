import { TeachingActivityType, type TeachingDevice } from '@pages/classroom'
import { runningClass } from '@pages/features/teaching/devices'
import { GlobalStore } from '@pages/stores/global'
import { showMessage } from '@pages/ui-kit'

const { teacher_broadcast, take_over_teacher } = TeachingActivityType

/** Fills the screen with one student's. */
export function watchStudent(device: TeachingDevice) {
  if ([teacher_broadcast, take_over_teacher].some((type) => runningClass.activities.getActivity(type))) {
    showMessage({ msg: '广播活动中，不支持全屏查看' })
  } else GlobalStore.get().batchShowStudentPreviewScreen([device], false)
}
