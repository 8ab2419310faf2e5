import { closeFullscreenPreview, runningClass } from '@pages/features/teaching/devices'
import { Confirm } from '@pages/ui-kit'
import { createLeaving } from './createLeaving'

export const { leave, isAsking, takeBack, pressEscape } = createLeaving({
  activities: () => runningClass.activities,
  openDialog: Confirm.info,
  closeFullscreenPreview,
})
