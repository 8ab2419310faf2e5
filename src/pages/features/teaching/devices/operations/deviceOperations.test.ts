import { afterEach, expect, test, vi } from 'vitest'
import { DeviceStatus, type TeachingDevice, TeachingActivityType } from '@pages/classroom'
import { openTestDevices } from '../testing/openTestDevices'
import { createActivityMembers } from './activityMembers'
import { getShownTeachingType } from './deviceActivity'
import { createFullscreenPreview } from './fullscreenPreview'

afterEach(() => void vi.useRealTimers())

const { teacher_broadcast, student_broadcast, take_over_teacher, black_screen, mute, handsUp, homework } =
  TeachingActivityType

const device = (uid: string, deviceStatus = DeviceStatus.connected) =>
  ({ teachingDeviceUid: uid, bindUserUid: `s-${uid}`, deviceStatus }) as TeachingDevice
const [a, b, refused, away] = [device('a'), device('b'), device('refused'), device('away', DeviceStatus.offline)]

for (const [type, members] of [
  [take_over_teacher, ['a presents', 'away leaving']],
  [student_broadcast, ['a presents', 'away presents', 'b']],
  [teacher_broadcast, ['a', 'away leaving', 'teacher presents']],
  [black_screen, ['a', 'away']],
] as const) {
  test(`members of activity ${type}`, () => {
    const { tools } = openTestDevices({ teachingDevices: [a, b, refused, away], teacherDevice: device('teacher') })
    tools.partners.activities.canJoinActivity = ({ teachingDeviceUid }) => teachingDeviceUid !== 'refused'
    const built = createActivityMembers(tools).buildActivityMembers(type, [a, refused, away])
    const words = built.map(({ teachingDeviceUid, isUp, status }) =>
      [teachingDeviceUid, isUp && 'presents', status && 'leaving'].filter(Boolean).join(' '),
    )
    expect(words).toEqual(members)
  })
}

test('a tile shows a raised hand before all else, and silence only when nothing else is on', () => {
  const shown = (...types: TeachingActivityType[]) =>
    getShownTeachingType({ ...a, allIngTeachingTypes: types, teachingType: types[0] })
  expect([shown(homework, handsUp), shown(mute, black_screen), shown(mute)]).toEqual([handsUp, black_screen, mute])
})

for (const isFullScreen of [true, false]) {
  test(`the large view of screens can be left when the window ${isFullScreen ? 'fills' : 'no longer fills'} the screen`, () => {
    vi.useFakeTimers()
    const { store, tools, ws } = openTestDevices()
    const main = { isFullScreen: () => isFullScreen, setFullscreen: vi.fn(), show() {} }
    const { closeFullscreenPreview } = createFullscreenPreview({ ...tools, windows: { get: () => main as never } })
    store.set({ thumbnailScreens: [{ visible: true, student: a }] })
    closeFullscreenPreview()
    vi.advanceTimersByTime(100)
    expect(store.get().thumbnailScreens).toEqual([])
    expect(ws.calls.map(({ method }) => method)).toEqual(['student.desktop.previewClose'])
    expect(main.setFullscreen).toHaveBeenCalledWith(false)
  })
}
