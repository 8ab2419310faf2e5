import { expect, test } from 'vitest'
import type { IConfigService } from '../../kernel/ids/IConfigService'
import { ContextMenuPriority, type SpecialContextMenuConfiguration } from './ContextMenu'
import { ContextMenuService } from './ContextMenuService'

const menu = (displayId: string): SpecialContextMenuConfiguration => ({
  displayId,
  visibilityPriorityWhenBubble: ContextMenuPriority.normal,
  contextMenu: [],
})

test("a view's menu reaches the host's manager, and whoever is missing is named", () => {
  const service = new ContextMenuService({} as IConfigService)
  const shown: string[] = []
  expect(() => service.wishToShowContextMenu('text-1')).toThrow('没有找到对应的 text-1')

  service.registerSpecialContextMenuConfiguration('text-1', menu('old'))
  service.registerSpecialContextMenuConfiguration('text-1', menu('new'))
  expect(() => service.wishToShowContextMenu('text-1')).toThrow('没有注册可供使用的菜单管理实例')

  service.registerCurrentActiveMenuManager({
    injectContextMenuConfigurationWhileBubbling: ({ displayId }) => void shown.push(displayId),
  })
  service.wishToShowContextMenu('text-1')
  expect(shown).toEqual(['new'])
})
