import { TeachingActivityType } from '@pages/classroom'
import { askInClass } from '@pages/features/shared'
import { GlobalStore } from '@pages/stores/global'
import { runningClass } from '../devices/runningClass'

/** What the teacher should know before the students' network is cut. */
export const networkCutWarning = () =>
  !GlobalStore.get().isNoLoginMode() && runningClass.activities.getActivity(TeachingActivityType.homework)
    ? '断网后学生提交作业将会失败'
    : ''

/** Students fetch cloud files over the network. Whether to go on; the teacher may have to give it back to them first. */
export async function confirmNetworkForCloudFiles(classUid?: string): Promise<boolean> {
  const { activities } = runningClass
  const taughtUid = GlobalStore.get().inClassInfo?.classInfo.classUid
  if (classUid && classUid !== taughtUid) return true
  if (!activities.getActivity(TeachingActivityType.offline)) return true
  const isAgreed = await askInClass({
    title: '学生获取云文件需联网，确认让所有学生设备联网?',
    okText: '确 定',
    cancelText: '取 消',
  })
  if (isAgreed) activities.endActivity(TeachingActivityType.offline)
  return isAgreed
}
