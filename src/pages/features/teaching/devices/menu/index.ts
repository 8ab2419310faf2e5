import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { DeviceManager } from '..'
import { deviceTools } from '../deviceTools'
import { askGroupName } from './askGroupName'
import { createDeviceMenu } from './createDeviceMenu'

export { previewDeviceLimit } from './createDeviceMenu'
export type { DeviceMenuItem } from './deviceMenuTools'

/** The entries for the chosen devices, on the screen wall and in the large view. */
export const buildDeviceMenu = createDeviceMenu({
  ...deviceTools,
  manager: DeviceManager,
  screenRecordInfo: () => CrossTeachingStore.get().screenRecordInfo,
  askGroupName,
})
