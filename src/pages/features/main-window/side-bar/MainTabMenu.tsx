import { useState } from 'react'
import { MervikClient } from '@pages/channels'
import { openWebPage } from '@pages/features/shared'
import { GlobalStore } from '@pages/stores/global'
import { IconImg, joinClasses, type NavIconName } from '@pages/ui-kit'
import { useFollowingState } from '@pages/ui-kit/useFollowingState'
import { ChildWindowManager } from '@pages/window-system'
import styles from './MainTabMenu.module.css'

export interface MainTab {
  title: string
  /** Of a tab, or of what `type` names: a window's key, or a web address. */
  key: string
  type?: 'tab' | 'window' | 'link'
  iconName?: NavIconName
  /** A picture in place of a named icon. */
  icon?: string
  /** Reported when it is clicked. */
  mervikKey?: string
}

interface MainTabMenuProps {
  items: MainTab[]
  activeKey?: string
  onActiveChange: (key: string) => void
}

export function MainTabMenu({ items, activeKey, onActiveChange }: MainTabMenuProps) {
  const [active, setActive] = useFollowingState(activeKey ?? items[0]?.key)

  function open({ key, type, mervikKey }: MainTab) {
    if (mervikKey) MervikClient.push(mervikKey, { VX_file_number: GlobalStore.get().userHasVxFile === true })
    if (type === 'window') return ChildWindowManager.getInstance().show(key)
    if (type === 'link') return void openWebPage(key)
    setActive(key)
    onActiveChange(key)
  }

  return (
    <nav className={styles.menu}>
      {items.map((item) => (
        <MainTabMenuItem {...item} key={item.key} active={item.key === active} onClick={() => open(item)} />
      ))}
    </nav>
  )
}

interface MainTabMenuItemProps extends Pick<MainTab, 'title' | 'icon' | 'iconName'> {
  active: boolean
  onClick: () => void
}

function MainTabMenuItem({ title, icon, iconName, active, onClick }: MainTabMenuItemProps) {
  const [isHovered, setHovered] = useState(false)
  return (
    <button
      type="button"
      className={joinClasses(styles.item, active && styles.active)}
      aria-current={active ? 'page' : undefined}
      onClick={onClick}
      onMouseEnter={() => setHovered(true)}
      onMouseLeave={() => setHovered(false)}
    >
      {iconName ? <IconImg name={iconName} active={active} hover={isHovered} /> : <img src={icon} alt="" />}
      {title}
    </button>
  )
}
