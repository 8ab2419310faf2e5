import { useMemo } from 'react'
import type { WorkspaceClass } from '@pages/classroom'
import { createClassStart } from './createClassStart'
import { endClassByTeacher } from './endClassByTeacher'
import { pageTools } from './pageTools'

const startClass = createClassStart(pageTools)

/** Starts the chosen class in the chosen room, and ends the running one. Both ask what the teacher should decide. */
export function useTeachingActions(selectedClazz?: WorkspaceClass) {
  return useMemo(
    () => ({
      startTeaching: async () => selectedClazz && startClass(selectedClazz),
      endTeaching: () => endClassByTeacher(pageTools),
    }),
    [selectedClazz],
  )
}
