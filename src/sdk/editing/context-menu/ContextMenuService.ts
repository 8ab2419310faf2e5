import { inject, injectable } from '../../kernel/di/container'
import { IConfigService } from '../../kernel/ids/IConfigService'
import type { IContextMenuService } from '../../kernel/ids/IContextMenuService'
import type { ContextMenuManager, SpecialContextMenuConfiguration } from './ContextMenu'

/** Brings the host's menu manager together with views that have a menu of their own. */
@injectable()
export class ContextMenuService implements IContextMenuService {
  private contextMenuManager?: ContextMenuManager
  private menuConfigMap = new Map<string, SpecialContextMenuConfiguration>()

  constructor(@inject(IConfigService) protected configService: IConfigService) {}

  registerCurrentActiveMenuManager(manager: ContextMenuManager) {
    if (!manager) throw new Error('必须传入 ContextMenuManager 实例')
    this.contextMenuManager = manager
  }

  unregisterCurrentActiveMenuManager() {
    this.contextMenuManager = undefined
  }

  registerSpecialContextMenuConfiguration(key: string, configuration: SpecialContextMenuConfiguration) {
    this.menuConfigMap.delete(key)
    this.menuConfigMap.set(key, configuration)
  }

  unregisterSpecialContextMenuConfiguration(key: string) {
    this.menuConfigMap.delete(key)
  }

  /** To be called while the "contextmenu" event bubbles. */
  wishToShowContextMenu(key: string) {
    const configuration = this.menuConfigMap.get(key)
    if (!configuration) throw new Error(`没有找到对应的 ${key}, 请在使用前先进行注册`)
    if (!this.contextMenuManager) throw new Error('没有注册可供使用的菜单管理实例，请先注册')
    this.contextMenuManager.injectContextMenuConfigurationWhileBubbling(configuration)
  }
}
