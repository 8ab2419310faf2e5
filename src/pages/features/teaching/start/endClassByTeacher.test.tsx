import { expect, onTestFinished, test } from 'vitest'
import type { ReactElement } from 'react'
import { AppUserMode } from '@pages/classroom'
import { runningClass } from '@pages/session/testing/openTestSession'
import { createCloud } from '../../../../../standins/cloud/cloud'
import { startStandIn } from '../../../../../standins/testing'
import { endClassByTeacher } from './endClassByTeacher'
import { openTestTeaching } from './testing/openTestTeaching'

const tick = (box: unknown) => (box as ReactElement<{ onChange: (isTicked: boolean) => void }>).props.onChange(true)

for (const [name, appUserMode, quits, expected] of [
  ['a teacher stays in the app', AppUserMode.login, false, undefined],
  ['a teacher leaves the app too', AppUserMode.login, true, 'quit'],
  ['without login the app goes back to its start', AppUserMode.noLogin, false, 'show login'],
] as const) {
  test(`after a class ${name}`, async () => {
    const cloud = await startStandIn(createCloud())
    onTestFinished(cloud.close)
    const { tools, dialogs, press, store, toasts, happened } = openTestTeaching({
      cloudUrl: cloud.url,
      inClassInfo: runningClass,
      appUserMode,
    })
    const ending = endClassByTeacher(tools)
    if (quits) tick(dialogs[0].content)
    await press('确认结束')
    await ending
    expect(store.get().isTeaching()).toBe(false)
    expect(toasts).toContain('课程已结束')
    expect(happened.find((entry) => /^(quit|show login)/.test(entry))?.slice(0, 10)).toBe(expected)
  })
}

test('the question goes with a class that ends elsewhere, and the app stays', async () => {
  const { tools, dialogs, store, toasts, happened } = openTestTeaching({ inClassInfo: runningClass })
  const ending = endClassByTeacher(tools)
  tick(dialogs[0].content)
  store.get().clearInClassInfo()
  await ending
  expect({ dialogs, toasts, happened }).toEqual({ dialogs: [], toasts: [], happened: [] })
})
