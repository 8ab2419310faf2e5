import { sortBy } from 'lodash-es'
import { BindMode, BindStatus, DeviceStatus, TeachingActivityType, type TeachingDevice } from '@pages/classroom'
import { Button } from '@pages/ui-kit'
import { activityItems } from './activityItems'
import styles from './deviceMenu.module.css'
import type { DeviceMenuItem, DeviceMenuTools } from './deviceMenuTools'
import { groupItem } from './groupItem'

/** The most screens that can be watched at once. */
const previewDeviceLimit = 4

/** The teacher declined, or has been told of the failure. */
const ignoreFailure = () => {}

/** Builds the menu of the chosen devices: what can be done with all of them now. */
export function createDeviceMenu(tools: DeviceMenuTools) {
  const { store, manager, partners, showMessage, fileOpen } = tools
  const run = (command: Promise<unknown>) => void command.catch(ignoreFailure)

  async function refresh() {
    await manager.fetchNewDevices()
    showMessage({ msg: '刷新成功', type: 'success' })
  }

  const wallItems = (): DeviceMenuItem[] => [
    { key: 'refresh', label: '刷新', onClick: () => run(refresh()) },
    {
      key: 'reSort',
      label: '重新排列',
      disabled: partners.seating.isLock(),
      onClick: () => partners.seating.relayout(),
    },
  ]

  function powerItems(devices: TeachingDevice[], isOnline: boolean) {
    if (!isOnline) return [{ key: 'startPower', label: '开机', onClick: () => run(manager.wakeUpDevices(devices)) }]
    const clearScreen = { key: 'clearScreen', label: '清屏', onClick: () => run(manager.clearScreen(devices)) }
    return [
      { key: 'reboot', label: '重启', onClick: () => run(manager.reboot(devices)) },
      { key: 'shutdown', label: '关机', onClick: () => run(manager.shutdown(devices)) },
      ...(globalThis.GLOBAL_VARS?.platform === 'win32' ? [clearScreen] : []),
    ]
  }

  function watch(devices: TeachingDevice[]) {
    if (devices.length > previewDeviceLimit) {
      showMessage({ msg: `当前最多只支持${previewDeviceLimit}个设备`, type: 'warning' })
    }
    const { teacher_broadcast, take_over_teacher } = TeachingActivityType
    if ([teacher_broadcast, take_over_teacher].some((type) => partners.activities.getActivity(type))) {
      showMessage({ msg: '广播活动中，不支持屏幕监视' })
    } else store.get().batchShowStudentPreviewScreen(devices.slice(0, previewDeviceLimit), false)
  }

  function bindingItem(devices: TeachingDevice[], isOnline: boolean): DeviceMenuItem | undefined {
    const isBound = ({ bindStatus }: TeachingDevice) => bindStatus === BindStatus.bind
    if (isOnline && devices.every(isBound) && partners.activities.teachingActivities.length === 0) {
      const label = <span className={styles.leave}>退出课堂</span>
      return { key: 'exitInClass', label, onClick: () => run(manager.unBind(devices)) }
    }
    if (!isOnline || devices.some(isBound)) return
    return {
      key: 'noLoginEnterClassromm',
      label: '免登录进入',
      onClick: () => run(manager.bind(devices, BindMode.noLogin)),
    }
  }

  async function endRecording() {
    const path = tools.screenRecordInfo()?.path
    const place = '可在【我的文档】-【录制】文件夹中查看录制文件'
    const question = { title: '确认是否结束本次录制？ ', content: `结束后，${place}`, okText: '确 定' }
    if (!(await tools.askAboutRecording(question))) return
    await partners.screenRecord.stopStudentScreenRecord()
    const openFolder = () => path && run(fileOpen.openLocation(path))
    const msg = (
      <>
        录制已结束，{place}{' '}
        <Button type="link" size="small" onClick={openFolder}>
          查看
        </Button>
      </>
    )
    showMessage({ msg, type: 'success', duration: 5000 })
  }

  function recordingItem(device: TeachingDevice): DeviceMenuItem {
    if (tools.screenRecordInfo()) {
      return { key: 'endReecordScreen', label: '结束录制', isEnding: true, onClick: () => run(endRecording()) }
    }
    return {
      key: 'startReecordScreen',
      label: '录制',
      onClick: () => void partners.screenRecord.startStudentScreenRecord(device),
    }
  }

  const pictureItems = (device: TeachingDevice) => [
    { key: 'saveSnapshot', label: '保存快照', onClick: () => run(manager.saveSnapshot(device)) },
    recordingItem(device),
  ]

  /** `isPreview`: the devices are being watched, so they are neither switched nor seated. */
  return function buildDeviceMenu(
    devices: TeachingDevice[],
    isPreview = false,
    hasNoBindingItems = false,
    isFullScreenView = false,
  ): DeviceMenuItem[] {
    if (devices.length === 0) return wallItems()
    const isOnline = devices.every(({ deviceStatus }) => deviceStatus === DeviceStatus.connected)
    const commands = [
      ...(isPreview ? [] : powerItems(devices, isOnline)),
      ...(isOnline ? activityItems(tools, devices, isFullScreenView) : []),
    ]
    const items: (DeviceMenuItem | false | undefined)[] = [
      ...(isFullScreenView && devices.length === 1 ? pictureItems(devices[0]) : []),
      ...sortBy(commands, ({ label }) => label.length),
      !isPreview && groupItem(tools, devices),
      isOnline && !isFullScreenView && { key: 'screenDetail', label: '屏幕监视', onClick: () => watch(devices) },
      !hasNoBindingItems && bindingItem(devices, isOnline),
    ]
    return items.filter((item) => item !== undefined && item !== false)
  }
}
