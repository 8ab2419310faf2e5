import type { IotState } from '@shared/channels/iot'
import { handlerErrors } from '@shared/registry/eventBus'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { createClassroom } from '../../../standins/classroom/classroom'
import { room } from '../../../standins/school'
import { type RunningStandIn, startStandIn } from '../../../standins/testing'
import { startLink } from '../classroom-link/testing'
import { IotService } from './IotService'

let link: Awaited<ReturnType<typeof startLink<RunningStandIn>>>
let iot: IotService
beforeEach(async () => {
  link = await startLink((discoveryFolder) => startStandIn(createClassroom({ discoveryFolder })))
  iot = new IotService(link.ws, link.logger)
})
afterEach(() => link.end())

const deviceId = room.computer.clientId
const pushState = (param: unknown) => link.service.post('/control/push', { method: 'iot.state', param })

test('a command of the cloud reaches its listeners and is answered once, with its own ids', async () => {
  const heard: unknown[] = []
  for (const name of ['volume', 'thing.property.set', 'other']) iot.onPull(name, (value) => heard.push([name, value]))
  const report = vi.spyOn(handlerErrors, 'report').mockImplementation(() => {})
  onTestFinished(() => report.mockRestore())
  iot.onPull('name', () => {
    throw new Error('broken')
  })
  const params = { volume: 3, light: 4 }
  const ids = await link.service.post('/control/iot', { method: 'thing.property.set', params })
  const answer = () => link.service.log('iot.forward.downResponse')
  await expect.poll(answer).toMatchObject([{ body: { code: '000000', data: null, message: 'success' } }])
  expect(heard).toEqual([
    ['volume', 3],
    ['thing.property.set', params],
  ])
  const { messageId, traceId } = ids
  expect(link.logged()).toContainEqual(expect.stringContaining(`"messageId":"${messageId}","traceId":"${traceId}"`))

  await link.service.post('/control/iot', { method: 'thing.property.set', params: { name: 'x' } })
  await expect.poll(answer).toHaveLength(2)
})

test('the state follows the service and the link, and keeps the first device id', async () => {
  const states: IotState[] = []
  iot.onConnectStatus((state) => states.push(state))
  await pushState({ deviceId: 'd1', state: true, version: '1.2' })
  await pushState({ iot: { deviceId: 'd2', state: false }, app: { version: '3' } })
  await expect.poll(() => states.length).toBe(2)
  await pushState({ state: true })
  await expect.poll(() => states.length).toBe(3)
  link.ws.close()
  await expect
    .poll(() => states)
    .toMatchObject([
      { deviceId: 'd1', state: true, version: '1.2' },
      { deviceId: 'd1', state: false, version: '1.2' },
      { deviceId: 'd1', state: true },
      { deviceId: 'd1', state: false, version: '1.2' },
    ])
})

test('pushes go to the cloud once this machine is known there', async () => {
  await expect(iot.push('thing.service.createDeviceToken', {})).rejects.toThrow('iot not connected')
  expect(await iot.getConnectInfo()).toMatchObject({ deviceId, state: true })
  const params = { appCode: 'DravoQuendalApp' }
  expect(await iot.push('thing.service.createDeviceToken', params)).toMatchObject({ success: true })
  const [{ body }] = await link.service.log('iot.forward.call')
  expect(body).toMatchObject({ deviceId, params, version: '', method: 'thing.service.createDeviceToken' })

  const refusal = { code: '40001', data: null, message: 'no such event' }
  await link.service.set({ answers: { 'iot.forward.call': { data: refusal } } })
  await expect(iot.push('thing.event.none', {})).rejects.toEqual(refusal)
})

test('the connection is started whenever the link opens', async () => {
  const connected = vi.fn()
  void iot.whenConnected().then(connected)
  await link.service.set({ answers: { 'app.startIoT': { code: '1', message: 'busy' } } })
  iot.connect()
  await expect.poll(link.logged).toContain('connecting iot error busy')
  expect(connected).not.toHaveBeenCalled()
  link.ws.close()
  await iot.whenConnected()
  expect(link.logged()).toContain('connecting iot success')
})
