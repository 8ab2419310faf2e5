import type { ContextMenuManager, SpecialContextMenuConfiguration } from '../../editing/context-menu/ContextMenu'
import type { ServiceId } from '../di/container'

/** Links the views of elements with the context menu, which the host draws. */
export interface IContextMenuService {
  registerCurrentActiveMenuManager(manager: ContextMenuManager): void
  unregisterCurrentActiveMenuManager(): void
  registerSpecialContextMenuConfiguration(key: string, configuration: SpecialContextMenuConfiguration): void
  unregisterSpecialContextMenuConfiguration(key: string): void
  /** Call it from a view's own "contextmenu" listener. */
  wishToShowContextMenu(key: string): void
}
export const IContextMenuService: ServiceId<IContextMenuService> = Symbol('IContextMenuService')
