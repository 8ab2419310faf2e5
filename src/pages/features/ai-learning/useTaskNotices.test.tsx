import { afterEach, expect, test, vi } from 'vitest'
import { YkrClient } from '@pages/channels'
import { DeviceStatus, type InClassInfo, type TeachingDevice } from '@pages/classroom'
import { GlobalStore } from '@pages/stores/global'
import { draw } from '@pages/ui-kit/testing/draw'
import { useTaskNotices } from './useTaskNotices'

const site = 'https://learn.example'

function Site() {
  useTaskNotices(`${site}/pc`)
  return null
}

afterEach(() => {
  vi.restoreAllMocks()
  GlobalStore.set({ inClassInfo: null, teachingDevices: [] })
})

for (const [what, origin, data, isTeaching, sends] of [
  ['a task published on the site', site, 'publishTask', true, true],
  ['the same without a class', site, 'publishTask', false, false],
  ['anything else from the site', site, { type: 'publishTask' }, true, false],
  ['the same text from another site', 'https://other.example', 'publishTask', true, false],
] as const) {
  test(`students ${sends ? 'hear' : "don't hear"} of ${what}`, () => {
    const forward = vi.spyOn(YkrClient, 'forwardToStudent').mockResolvedValue(null)
    GlobalStore.set({
      inClassInfo: isTeaching ? ({} as InClassInfo) : null,
      teachingDevices: [{ teachingDeviceUid: 'dev-1', deviceStatus: DeviceStatus.connected } as TeachingDevice],
    })
    draw(<Site />)
    window.dispatchEvent(new MessageEvent('message', { origin, data }))
    expect(forward.mock.calls).toEqual(sends ? [['teacher.remoteControl.aliLearn.newTask', ['dev-1'], null]] : [])
  })
}
