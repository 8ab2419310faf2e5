/*
 * Shows the content of a "more" menu on two levels: groups of tools, and the settings of one
 * opened tool. The opened tool lives in local state, while its path, menu id and item id, is also
 * kept through `serviceApi`. That lets a panel mounted later start on the level where the user
 * left it.
 */
import { useState } from 'react'
import { useService } from '../../kernel/di/useService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IStageToolService, type StageToolItemGroup, type StageToolSlotItem } from '../../kernel/ids/IStageToolService'
import { StageToolButton, titleOf } from './StageToolButton'
import { useStageTool } from './StageToolContext'

interface MoreMenuPanelProps {
  childrenItems: readonly StageToolItemGroup[]
  parentId: string
  setVisibility(isVisible: boolean): void
}

/** Tools in groups. One with settings of its own shows them on a second level, to which the menu opens again. */
export function MoreMenuPanel({ childrenItems, parentId, setVisibility }: MoreMenuPanelProps) {
  const { serviceApi } = useStageTool()
  const stageToolService = useService(IStageToolService)
  const configService = useService(IConfigService)
  // Runs on the first render only. The remembered path must belong to this menu and name an item
  // that still has settings; otherwise the panel starts with the groups.
  const [opened, setOpened] = useState(() => {
    const [menuId, itemId] = serviceApi.getActiveMenu()
    if (menuId !== parentId || !itemId) return undefined
    return childrenItems
      .flatMap(({ items }) => Object.values(items))
      .find(({ id, popupContent }) => id === itemId && popupContent)
  })

  const open = (item: StageToolSlotItem) => {
    const { id = '', popupContent, onClick, isNeedToAuth } = item
    if (popupContent) setOpened(item)
    // A tool without settings leaves a path with the menu id alone, so the next panel starts with
    // the groups.
    serviceApi.setActiveMenu(popupContent ? [parentId, id] : [parentId])
    if (!onClick) return
    const isLogin = configService.isLogin()
    // The click is reported before the login is checked. For a tool that needs a login, a visitor
    // without one causes the report but no `onClick`.
    stageToolService.triggerSubjectsToolsClick(id, isLogin)
    if (!isNeedToAuth || isLogin) onClick({ setVisibility })
  }

  const goBack = () => {
    // State and remembered path change together; with the old path left in place, the next panel
    // would open the settings again.
    setOpened(undefined)
    serviceApi.setActiveMenu([parentId])
  }

  // `popupContent` is there for sure: both the initial search and `open` let only items with
  // settings into this state.
  if (opened)
    return (
      <div className="orvu-more-menu">
        <div className="orvu-more-menu-header">
          <button type="button" onClick={goBack}>
            <svg viewBox="0 0 14 14" aria-hidden>
              <path d="M9 2 4 7l5 5" />
            </svg>
            返回
          </button>
        </div>
        <div className="orvu-more-menu-level">{opened.popupContent!({ setVisibility })}</div>
      </div>
    )

  return (
    <div className="orvu-more-menu orvu-more-menu-groups">
      {childrenItems.map(({ id, title, items }) => (
        <section key={id}>
          {title && <h3>{titleOf(title)}</h3>}
          <div className="orvu-more-menu-items">
            {Object.values(items)
              .filter(({ show }) => show !== false)
              .map((item) => (
                <StageToolButton
                  key={item.id}
                  id={item.id}
                  icon={item.icon}
                  title={item.title}
                  onClick={() => open(item)}
                />
              ))}
          </div>
        </section>
      ))}
    </div>
  )
}
