import { expect, test } from 'vitest'
import { TeachingActivityType } from '@pages/classroom'
import type { ConfirmProps } from '@pages/ui-kit'
import { createLeaving } from './createLeaving'

function openScreen(running?: TeachingActivityType) {
  const happened: string[] = []
  let dialog: ConfirmProps | undefined
  const view = createLeaving({
    activities: () => ({
      getActivity: (type) => (type === running ? ({} as never) : undefined),
      endActivity: (type) => void happened.push(`end ${type}`),
    }),
    openDialog(question) {
      dialog = question
      return { destroy: () => (dialog = undefined) }
    },
    closeFullscreenPreview: () => void happened.push('close'),
  })
  return { ...view, happened, dialog: () => dialog }
}

test('a remote control ends with the large screen, if the teacher agrees', () => {
  const { pressEscape, happened, dialog } = openScreen(TeachingActivityType.remoteControl)
  pressEscape()
  expect(dialog()?.content).toBe('退出全屏后，对学生的远程控制也会结束')
  pressEscape()
  expect([dialog(), happened]).toEqual([undefined, []])
  pressEscape()
  void dialog()!.onOk!()
  expect(happened).toEqual([`end ${TeachingActivityType.remoteControl}`, 'close'])
})

test('without one, Escape leads back at once', () => {
  const { pressEscape, happened } = openScreen()
  pressEscape()
  expect(happened).toEqual(['close'])
})
