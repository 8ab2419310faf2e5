import { useMemo } from 'react'
import type { WorkspaceClass } from '@pages/classroom'
import { createClassStart } from './createClassStart'
import { endClassByTeacher } from './endClassByTeacher'
import { teachingTools } from './teachingTools'

const startClass = createClassStart(teachingTools)

/** Starts the chosen class in the chosen room, and ends the running one. Both ask what the teacher should decide. */
export function useTeachingActions(selectedClazz?: WorkspaceClass) {
  return useMemo(
    () => ({
      startTeaching: async () => selectedClazz && startClass(selectedClazz),
      endTeaching: () => endClassByTeacher(teachingTools),
    }),
    [selectedClazz],
  )
}
