import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { DeviceStatus, StudentConnectStatus, type TeachingDevice, TeachingNoticeType } from '@pages/classroom'
import { provideTestClass } from '@pages/features/teaching/devices/testing/provideTestClass'
import { GlobalStore } from '@pages/stores/global'
import { click, draw } from '@pages/ui-kit/testing/draw'
import { EnvDetectButton } from './EnvDetectButton'
import { envDetectStore } from './envDetectStore'

const device = (ip: string, changes: Partial<TeachingDevice>) =>
  ({ ip, deviceStatus: DeviceStatus.connected, appInfo: { version: '1.0' }, ...changes }) as TeachingDevice
const lost = { deviceStatus: DeviceStatus.offline, offlineTime: 1 }
const foreign = { deviceStatus: DeviceStatus.offline, connectStatus: StudentConnectStatus.kNoSubnetwork }

const page = () => document.body.textContent

/** The clock goes on by itself only while something is waited for. */
const shows = (text: string) => vi.waitFor(() => expect(page()).toContain(text), 4000)

beforeEach(() => {
  provideTestClass()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  GlobalStore.set({ device: { serviceVersion: '1.0' } as never })
})
afterEach(() => {
  vi.useRealTimers()
  envDetectStore.get().closeModal()
  GlobalStore.set({ teachingDevices: [] })
})

test('the check takes two seconds and counts each device once', async () => {
  GlobalStore.set({ teachingDevices: [device('10.0.0.11', { ...lost, ...foreign }), device('10.0.0.12', lost)] })
  draw(<EnvDetectButton />)
  const openedAt = Date.now()
  click('环境检测')
  await shows('检测中，请稍后取 消')
  vi.advanceTimersByTime(1700)
  await shows('检测到 2 台设备异常设备问题(2)网络问题(1)未知用户(10.0.0.11)设备离线')
  expect(Date.now() - openedAt).toBeGreaterThanOrEqual(2000)
  click('关 闭')
  await vi.waitFor(() => expect(document.querySelector('[role=dialog]')).toBeNull())
})

test('a notice leads straight to its findings', async () => {
  GlobalStore.set({ teachingDevices: [device('10.0.0.11', lost), device('10.0.0.12', foreign)] })
  draw(<EnvDetectButton />)
  await vi.waitFor(() => expect(envDetectStore.get().detectResult.networkQuestions).toHaveLength(1))
  envDetectStore.get().openModal(true, TeachingNoticeType.delay)
  const openTab = () => document.querySelector('[aria-selected=true]')?.textContent
  await vi.waitFor(() => expect(openTab()).toBe('网络问题(1)'))
})

test('a foreign network alone leaves the devices fine', async () => {
  GlobalStore.set({ teachingDevices: [device('10.0.0.12', foreign)] })
  draw(<EnvDetectButton />)
  click('环境检测')
  await shows('检测中')
  vi.advanceTimersByTime(2000)
  await shows('设备检测良好关 闭')
})
