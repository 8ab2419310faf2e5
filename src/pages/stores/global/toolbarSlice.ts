import type { Slice } from './globalStoreTools'
import type { ToolbarActions, ToolbarState } from './types'

export const toolbarSlice: Slice<ToolbarState & ToolbarActions> = (store) => ({
  teachingToolbarCollapsed: false,
  toggleTeachingToolbarCollapsed: () => store.set({ teachingToolbarCollapsed: !store.get().teachingToolbarCollapsed }),
  collapseTeachingToolbar: () => store.set({ teachingToolbarCollapsed: true }),
  expandTeachingToolbar: () => store.set({ teachingToolbarCollapsed: false }),
})
