import { defaultSettings } from '@shared/settings'
import { FakeShell } from '@shell/testing/FakeShell'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { createClassroom } from '../../../standins/classroom/classroom'
import { createCloud } from '../../../standins/cloud/cloud'
import { type RunningStandIn, startStandIn } from '../../../standins/testing'
import { startLink } from '../classroom-link/testing'
import { IotService } from '../iot'
import { SystemService } from '../system'
import { MervikService } from './MervikService'

let link: Awaited<ReturnType<typeof startLink<RunningStandIn>>>
let cloud: RunningStandIn
beforeEach(async () => {
  link = await startLink((discoveryFolder) => startStandIn(createClassroom({ discoveryFolder })))
  cloud = await startStandIn(createCloud())
})
afterEach(async () => {
  await link.end()
  await cloud.close()
})

function startService(isQuickUpload = false) {
  const iot = new IotService(link.ws, link.logger)
  const system = new SystemService(link.ws, new FakeShell(), link.logger)
  const settings = { ...defaultSettings, servers: { ...defaultSettings.servers, analytics: cloud.url } }
  return { iot, analytics: new MervikService(link.ws, iot, system, settings, isQuickUpload) }
}

const reports = () => cloud.log('POST /mervik/agent/api/app/v2/report')
const codes = async () =>
  (await reports()).map(({ body }) => (body as { $sp: { $code: string }[] }).$sp.map(({ $code }) => $code).join(''))

test('events go out in fives, or at once when asked; those of a failed report follow later', async () => {
  const { analytics } = startService()
  const fetching = vi.spyOn(globalThis, 'fetch')
  onTestFinished(() => fetching.mockRestore())
  const push = (events: string) => [...events].forEach((code) => analytics.push(code))
  await cloud.set({ answers: { 'POST /mervik/agent/api/app/v2/report': { status: 503 } } })
  push('abcd')
  analytics.push('')
  push('e')
  await expect.poll(codes).toEqual(['abcde'])
  // The service must have heard of the failure.
  await Promise.all(fetching.mock.results.map(({ value }) => value))
  push('fghi')
  expect(await codes()).toHaveLength(1)
  push('j')
  await expect.poll(codes).toEqual(['abcde', 'abcdefghij'])
  analytics.push('k', { page: 1 }, true)
  await expect.poll(reports).toHaveLength(3)
  expect((await reports())[2].body).toMatchObject({ $sp: [{ $code: 'k', page: 1 }] })
})

test('reports describe the machine and the user, under the id of the app', async () => {
  const { iot, analytics } = startService(true)
  iot.connect()
  analytics.setCommonProps({ user_id: 'u1' })
  analytics.setAppId('f00')
  const common = async () => {
    analytics.push('look')
    return ((await reports()).at(-1)?.body as any)?.$cp
  }
  await expect.poll(common).toEqual({
    user_id: 'u1',
    $tid: 'cli-t',
    assistant_version: expect.stringMatching(/\d/),
    device_model: 'Standard Board',
    board_model: 'Standard Board',
    brand_name: 'Generic',
    device_mac: expect.stringContaining(':'),
    os_version: 'Linux',
    device_id: 'cli-t',
  })
  expect((await reports()).at(-1)!.headers).toMatchObject({ 'x-mervik-appid': 'f00' })

  await link.service.post('/control/push', { method: 'sysinfo.systemInfo.push', param: { mac: 'm' } })
  await expect.poll(common).toMatchObject({ device_mac: 'm', os_version: '', device_id: '' })
})
