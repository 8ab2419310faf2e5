import type { DeviceManagerEvent, TeachingDevice } from '@pages/classroom'
import type { DeviceEmitter } from './deviceEmitter'
import type { DeviceTools } from './deviceTools'

type CommandEvent = 'devicesClearScreen' | 'devicesReboot' | 'decvicesShutDown' | 'devicesWakeUp' | 'devicesUnBind'

/** Gives what the teacher has agreed to, or rejects in the command's name. */
export async function confirmCommand<E extends CommandEvent>(
  emitter: DeviceEmitter,
  command: string,
  event: E,
  value: DeviceManagerEvent[E],
  skipConfirm: boolean,
): Promise<DeviceManagerEvent[E]> {
  if (skipConfirm) return value
  const { success, args } = await emitter.emitSync(event, ...([value] as never))
  if (!success) throw new Error(`${command} canceled`)
  return args
}

const toRefs = (devices: TeachingDevice[]) => devices.map(({ teachingDeviceUid }) => ({ teachingDeviceUid }))

/** Sent and not waited for: what became of a command shows in the state of the devices. */
const ignoreFailure = () => {}

export function createPowerCommands({ ws, ykr }: DeviceTools, emitter: DeviceEmitter) {
  return {
    async shutdown(devices: TeachingDevice[], skipConfirm = false) {
      const asked = { devices, delay: 0 }
      const agreed = await confirmCommand(emitter, 'shutdown', 'decvicesShutDown', asked, skipConfirm)
      const uids = agreed.devices.map(({ teachingDeviceUid }) => teachingDeviceUid)
      ykr.forwardToStudent('student.remoteControl.shutdown', uids, { delay: agreed.delay }).catch(ignoreFailure)
    },
    async reboot(devices: TeachingDevice[], skipConfirm = false) {
      const agreed = await confirmCommand(emitter, 'reboot', 'devicesReboot', devices, skipConfirm)
      ws.call('classroom.management.reboot', { students: toRefs(agreed) }).catch(ignoreFailure)
    },
    async clearScreen(devices: TeachingDevice[], skipConfirm = false) {
      const agreed = await confirmCommand(emitter, 'clearScreen', 'devicesClearScreen', devices, skipConfirm)
      ws.call('classroom.management.clearScreen', { students: toRefs(agreed) }).catch(ignoreFailure)
    },
  }
}
