import { randomUUID } from 'node:crypto'
import { renameSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import type { UpdateCheckResult } from '../../src/shared/update'
import { Control } from '../frame/control'
import { Pace } from '../frame/pace'
import { RpcService } from '../frame/rpcSocket'
import { StandIn } from '../frame/standIn'
import { room, type SchoolDevice } from '../school'
import { FrameSources, removeAbandonedFrames } from './frameSources'
import { iotMethods, machineMethods } from './machineMethods'
import { StudentDevices } from './studentDevices'
import { teachingMethods } from './teachingMethods'
import { Updates } from './updateMethods'
import { listenForWakeSignals } from './wakeSignals'

export interface ClassroomOptions {
  /** Local programs announce their port here, one file each. */
  discoveryFolder?: string
  serviceName?: string
  /** Offered from the start. */
  update?: UpdateCheckResult
  /** The teacher's computer on which it runs. */
  computer?: SchoolDevice
  /** With it, what the teacher sets here outlives the program. */
  folder?: string
}

/** The classroom service: the one program on this machine that reaches the student devices. */
export function createClassroom({
  discoveryFolder,
  serviceName = 'Quendal',
  update,
  computer = room.computer,
  folder,
}: ClassroomOptions = {}) {
  const control = new Control()
  const push = (method: string, param: unknown, extra?: object) => service.push(method, param, extra)
  /** A command from the cloud; the client answers with the same ids. */
  const pull = (method: string, params: unknown) => {
    const ids = { messageId: randomUUID(), traceId: randomUUID() }
    push(
      'iot.forward.downCall',
      { method, params, deviceId: computer.clientId, version: '', traceId: ids.traceId },
      ids,
    )
    return ids
  }
  const frames = new FrameSources()
  const devices = new StudentDevices(frames, push)
  const updates = new Updates(push, update, folder)
  const service = new RpcService(
    {
      ...iotMethods(computer, push),
      ...machineMethods(computer),
      ...updates.methods,
      ...teachingMethods(devices, push, pull),
    },
    control,
    new Pace(20, 200),
  )
  let stopListening: (() => void) | undefined
  const announcement = discoveryFolder && join(discoveryFolder, `${serviceName}.json`)

  return new StandIn(
    {
      name: 'classroom',
      sockets: { '/signal': service.connect },
      routes: {
        'POST /control/push': ({ body }) => {
          push(body.method, body.param)
          return {}
        },
        'POST /control/iot': ({ body }) => pull(body.method, body.params),
      },
      set({ devices: changes = {}, update, cloudUrl }) {
        for (const [uid, change] of Object.entries<any>(changes)) devices.change(uid, change)
        if (cloudUrl) {
          devices.cloudUrl = cloudUrl
          void linkToCloud(cloudUrl, computer.clientId, `http://127.0.0.1:${frames.port}`)
        }
        if (update) updates.offer = { ...updates.offer, ...update }
      },
      onListening(port) {
        frames.port = port
        void removeAbandonedFrames()
        if (!announcement) return
        announce(announcement, port)
        stopListening = listenForWakeSignals((mac) => devices.wake(mac))
      },
      async onClose() {
        if (devices.cloudUrl) await linkToCloud(devices.cloudUrl, computer.clientId, null)
        devices.close()
        updates.stop()
        stopListening?.()
        if (announcement) rmSync(announcement, { force: true })
      },
    },
    control,
  )
}

/** The cloud's commands for this computer come to the address, from now on or no more. */
const linkToCloud = (cloudUrl: string, clientId: string, url: string | null) =>
  fetch(`${cloudUrl}/control/set`, {
    method: 'POST',
    body: JSON.stringify({ iotLinks: { [clientId]: url } }),
    signal: AbortSignal.timeout(1000),
    // A cloud that is gone sends no commands either.
  }).catch(() => {})

function announce(path: string, port: number) {
  // Whoever watches the folder never sees half a file.
  writeFileSync(`${path}.new`, JSON.stringify({ port }))
  renameSync(`${path}.new`, path)
}
