import type { MouseEvent, ReactNode, RefObject } from 'react'
import { buildDeviceMenu } from '@pages/features/teaching/devices'
import type { RangeSelectHandle } from '@pages/range-select'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { GlobalStore } from '@pages/stores/global'
import { DeviceContextMenu } from '../device-menu/DeviceContextMenu'
import { DeviceSelectionStore } from './deviceSelectionStore'

interface WallMenuProps {
  className: string
  selection: RefObject<RangeSelectHandle | null>
  children: ReactNode
}

/** What can be done with the selected devices, or with the wall when there are none. */
export function WallMenu({ className, selection, children }: WallMenuProps) {
  /** With at most one tile selected, the menu is for the one under the pointer. */
  function selectTile({ target }: MouseEvent) {
    const uid = (target as Element).closest<HTMLElement>('[data-tile]')?.dataset.tile
    if (!uid || DeviceSelectionStore.get().selectedDeviceItemUids.length > 1) return false
    selection.current?.selectOnlyOne(uid)
    return true
  }
  return (
    <DeviceContextMenu
      className={className}
      useItems={useSelectionMenu}
      onChange={selectTile}
      onItemClick={() => selection.current?.unSelectAll()}
    >
      {children}
    </DeviceContextMenu>
  )
}

function useSelectionMenu() {
  // Drawn again with each change of what the menu hangs on.
  DeviceSelectionStore((state) => state.selectedDeviceItemUids)
  CrossTeachingStore((state) => state.deviceItems)
  GlobalStore((state) => state.teachingDevices)
  return buildDeviceMenu(
    DeviceSelectionStore.get().getSelectedDevices(),
    false,
    GlobalStore.get().isNoLoginMode(),
    false,
  )
}
