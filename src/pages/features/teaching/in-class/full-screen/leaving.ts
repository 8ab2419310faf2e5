import { openQuestion } from '@pages/features/shared'
import { closeFullscreenPreview, runningClass } from '@pages/features/teaching/devices'
import { createLeaving } from './createLeaving'

export const { leave, isAsking, takeBack, pressEscape } = createLeaving({
  activities: () => runningClass.activities,
  openDialog: openQuestion,
  closeFullscreenPreview,
})
