import { expect, onTestFinished, test } from 'vitest'
import { TeachingActivityType } from '@pages/classroom'
import { openTestWindow } from '@pages/window-system/testing/openTestWindow'
import { WindowKey } from '@shared/window-keys'
import { confirmActivityConflict } from './confirmActivityConflict'

test('the answer card does not cover the question whether another activity may end', () => {
  const card = openTestWindow({ cKey: WindowKey.interaction })
  onTestFinished(card.close)
  Object.assign(card.currentWindow.getHandler()!, { screenX: 0, screenY: 0, outerWidth: 3000, outerHeight: 3000 })
  const { teacher_broadcast, student_broadcast } = TeachingActivityType
  onTestFinished(confirmActivityConflict(teacher_broadcast, student_broadcast, { onOk() {}, onCancel() {} }))
  expect(card.commands).toContainEqual(['pack'])
})
