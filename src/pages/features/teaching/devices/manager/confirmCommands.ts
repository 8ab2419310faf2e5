import type { TeachingDevice } from '@pages/classroom'
import type { DeviceEmitter } from './deviceEmitter'
import type { DeviceTools } from './deviceTools'

const declined = { canceled: true }

/** Asks the teacher before a command is sent. Without devices named, it is meant for all that it can reach. */
export function confirmCommands(tools: DeviceTools, emitter: DeviceEmitter): (() => void)[] {
  const { store, ask, askShutdownDelay, mervik, showMessage } = tools
  const orOnline = (devices: TeachingDevice[]) => (devices.length > 0 ? devices : store.get().getOnlineDevices())
  const question = (devices: TeachingDevice[], command: string) =>
    devices.length > 0 ? `确认对${devices.length}台学生设备进行${command}？` : `确认对所有学生设备进行${command}？`

  return [
    emitter.listen(
      'devicesClearScreen',
      async (devices) => {
        const content = '清屏后，正在运行的应用及网页都将全部关闭'
        if (!(await ask({ title: question(devices, '清屏'), content }))) return declined
        mervik.push('clear_screen')
        return { canceled: false, args: orOnline(devices) }
      },
      true,
    ),
    emitter.listen(
      'devicesWakeUp',
      async (devices) => {
        if (!(await ask({ title: question(devices, '开机') }))) return declined
        mervik.push('power_on')
        return { args: devices.length > 0 ? devices : store.get().getOffLineDevices() }
      },
      true,
    ),
    emitter.listen(
      'devicesReboot',
      async (devices) => ((await ask({ title: question(devices, '重启') })) ? { args: orOnline(devices) } : declined),
      true,
    ),
    emitter.listen(
      'devicesUnBind',
      async () => {
        const content = '退出后，学生需要重新登录后才能进入上课'
        if (!(await ask({ title: '确认让所选学生退出课堂？', content }))) return declined
        mervik.push('power_off')
        return { canceled: false }
      },
      true,
    ),
    emitter.listen(
      'decvicesShutDown',
      async ({ devices }) => {
        const delay = await askShutdownDelay(question(devices, '关机'))
        if (delay === undefined) return declined
        mervik.push('power_off')
        if (delay > 0) showMessage({ msg: `${delay}s后学生机将关机`, type: 'success' })
        return { args: { devices: orOnline(devices), delay } }
      },
      true,
    ),
  ]
}
