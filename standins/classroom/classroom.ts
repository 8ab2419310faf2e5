import { randomUUID } from 'node:crypto'
import { renameSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import type { UpdateCheckResult } from '../../src/shared/update'
import { Control } from '../frame/control'
import { RpcService } from '../frame/rpcSocket'
import { StandIn } from '../frame/standIn'
import { thisComputer } from '../school'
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
}

/** The classroom service: the one program on this machine that reaches the student devices. */
export function createClassroom({ discoveryFolder, serviceName = 'Quendal', update }: ClassroomOptions = {}) {
  const control = new Control()
  const push = (method: string, param: unknown, extra?: object) => service.push(method, param, extra)
  /** A command from the cloud; the client answers with the same ids. */
  const pull = (method: string, params: unknown) => {
    const ids = { messageId: randomUUID(), traceId: randomUUID() }
    const { deviceUid: deviceId } = thisComputer
    push('iot.forward.downCall', { method, params, deviceId, version: '', traceId: ids.traceId }, ids)
    return ids
  }
  const frames = new FrameSources()
  const devices = new StudentDevices(frames, push)
  const updates = new Updates(push, update)
  const service = new RpcService(
    { ...iotMethods(push), ...machineMethods, ...updates.methods, ...teachingMethods(devices, push, pull) },
    control,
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
        if (cloudUrl) devices.cloudUrl = cloudUrl
        if (update) updates.offer = { ...updates.offer, ...update }
      },
      onListening(port) {
        frames.port = port
        void removeAbandonedFrames()
        if (!announcement) return
        announce(announcement, port)
        stopListening = listenForWakeSignals((mac) => devices.wake(mac))
      },
      onClose() {
        devices.close()
        updates.stop()
        stopListening?.()
        if (announcement) rmSync(announcement, { force: true })
      },
    },
    control,
  )
}

function announce(path: string, port: number) {
  // Whoever watches the folder never sees half a file.
  writeFileSync(`${path}.new`, JSON.stringify({ port }))
  renameSync(`${path}.new`, path)
}
