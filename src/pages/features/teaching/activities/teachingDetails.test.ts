import { expect, test, vi } from 'vitest'
import { AppUserMode } from '@pages/classroom'
import { openTestStore } from '@pages/stores/global/testing/openTestStore'
import { createTeachingDetails, TeachingDetailType } from './teachingDetails'

const members = [
  { teachingDeviceUid: 'a', uid: '', isUp: true },
  { teachingDeviceUid: 'b', uid: '', isUp: false },
]

test('the cloud keeps who presented to whom; without login or cloud the activity goes on', async () => {
  const { store } = openTestStore({ inClassInfo: { teachingUid: 'class-now' } as never })
  const post = vi.fn().mockResolvedValueOnce({ launchTime: 5, teachingDetailUid: 'd-1' }).mockRejectedValue('offline')
  const record = () =>
    createTeachingDetails({ store, gateway: { post } })(TeachingDetailType.broadcast, members, 'teacher')
  expect(await record()).toEqual({ launchTime: 5, teachingDetailUid: 'd-1' })
  const [path, detail] = post.mock.calls[0]
  expect(path).toBe('/quendal-gateway/room/teaching/v1/teaching/detail')
  expect(detail).toEqual({
    detailType: 3,
    teachingUid: 'class-now',
    teachingDeviceUid: 'teacher',
    content: '{"objectDeviceId":["b"],"mainDeviceId":["a"]}',
  })
  expect(await record()).toMatchObject({ teachingDetailUid: '' })
  store.set({ appUserMode: AppUserMode.noLogin })
  expect(await record()).toMatchObject({ teachingDetailUid: '' })
  expect(post).toHaveBeenCalledTimes(2)
})
