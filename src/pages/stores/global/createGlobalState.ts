import type { StoreCreator } from '../types'
import { boardSlice } from './boardSlice'
import { deviceSlice } from './deviceSlice'
import { fileStorageSlice } from './fileStorageSlice'
import type { GlobalStoreTools } from './globalStoreTools'
import { previewSlots } from './previewSlots'
import { roomSlice } from './roomSlice'
import { teachingSlice } from './teachingSlice'
import { toolbarSlice } from './toolbarSlice'
import type { GlobalStoreState } from './types'
import { userSlice } from './userSlice'

export const createGlobalState =
  (tools: GlobalStoreTools): StoreCreator<GlobalStoreState> =>
  (store) => ({
    ...userSlice(store, tools),
    ...teachingSlice(store, tools),
    ...previewSlots(store, tools),
    ...deviceSlice(store, tools),
    ...roomSlice(store, tools),
    ...fileStorageSlice(store, tools),
    ...boardSlice(store, tools),
    ...toolbarSlice(store, tools),
  })
