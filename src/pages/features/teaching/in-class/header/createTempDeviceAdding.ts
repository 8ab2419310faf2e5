import type { GatewayClient } from '@pages/gateway'
import type { GlobalStoreState } from '@pages/stores/global'
import type { LinkCommands } from '@shared/channels/rpcLink'

export interface TempDevice {
  ip: string
  /** Without one, the device is numbered. */
  name: string
}

export interface TempDeviceTools {
  store: { get(): Pick<GlobalStoreState, 'teachingDevices' | 'teacherDevice' | 'inClassInfo'> }
  ws: Pick<LinkCommands, 'call'>
  gateway: Pick<GatewayClient, 'post'>
  showMessage(message: { msg: string; type?: 'success' | 'error' }): unknown
}

const defaultName = '临时设备'
const failed = '添加失败'

/** Takes a student device into the running class by its address. True when it is in. */
export function createTempDeviceAdding({ store, ws, gateway, showMessage }: TempDeviceTools) {
  let isAdding = false

  function refusal({ ip, name }: TempDevice) {
    const { teachingDevices, teacherDevice } = store.get()
    if (name && teachingDevices.some(({ bindUserName }) => bindUserName === name)) return '该设备名已存在'
    if (teacherDevice?.netInfos.some(({ ipAddress }) => ipAddress === ip)) return '该IP为教师设备，无法添加'
  }

  function nextName() {
    const isNumbered = ({ bindUserName }: { bindUserName?: string }) => bindUserName?.startsWith(defaultName)
    return defaultName + (store.get().teachingDevices.filter(isNumbered).length + 1)
  }

  async function add({ ip, name }: TempDevice) {
    const { classInfo, teachingUid } = store.get().inClassInfo!
    const reply = await ws.call('teacher.device.addTempDevice', {
      netInfos: { ipAddress: ip, netMask: '' },
      classUid: classInfo.classUid,
      className: classInfo.className,
    })
    if (reply?.errorCode) throw new Error(failed)
    const device = { teachingUid, bindUserName: name || nextName(), clientId: reply.studentDeviceIotID }
    await gateway.post('/quendal-gateway/room/teaching/v1/teaching/device', device, { toast: false })
  }

  return async function addDevice(device: TempDevice): Promise<boolean> {
    if (isAdding) return false
    const refused = refusal(device)
    if (refused) {
      showMessage({ msg: refused })
      return false
    }
    isAdding = true
    try {
      await add(device)
      showMessage({ msg: '设备已添加', type: 'success' })
      return true
    } catch (error) {
      showMessage({ msg: messageOf(error) || failed, type: 'error' })
      return false
    } finally {
      isAdding = false
    }
  }
}

/** The classroom service rejects with a text, the gateway with an error. */
const messageOf = (error: unknown) => (typeof error === 'string' ? error : (error as { message?: string })?.message)
