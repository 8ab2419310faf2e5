import { isEqual } from 'lodash-es'
import { useNavigate } from 'react-router'
import { MervikClient } from '@pages/channels'
import { TeachingActivityType } from '@pages/classroom'
import { classWorkspacePath } from '@pages/features/shared'
import { classWorkspaceStore } from '@pages/files'
import { GlobalStore } from '@pages/stores/global'

/** Who has handed in the homework that is being collected. */
export const useHomeworkSubmissions = () =>
  GlobalStore(({ inClassInfo, teachingActivityStates }) => {
    const homework = teachingActivityStates.find(({ type }) => type === TeachingActivityType.homework)
    const submitted = new Set(homework?.memberList.filter(({ isUp }) => isUp).map(({ uid }) => uid))
    const students = inClassInfo?.students ?? []
    return {
      students,
      submitted: students.filter(({ studentUid }) => submitted.has(studentUid)),
      missing: students.filter(({ studentUid }) => !submitted.has(studentUid)),
      dirPath: (homework?.data as { dirPath?: string } | undefined)?.dirPath,
    }
  }, isEqual)

/** Opens the homework of the running class in the cloud files. */
export function useJumpToHomework() {
  const navigate = useNavigate()
  return () => {
    const classUid = GlobalStore.get().inClassInfo?.classInfo.classUid
    if (!classUid) return
    GlobalStore.get().toogleToCloudFileTab()
    // Its page opens with the materials when the store holds another class.
    classWorkspaceStore.get().clear()
    classWorkspaceStore.set({ classUid, currentTab: 'work' })
    void navigate(classWorkspacePath(classUid))
    void MervikClient.push('view_homework', { classroom_status: 'during_class' })
  }
}
