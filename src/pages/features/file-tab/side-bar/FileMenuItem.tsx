import type { KeyboardEvent, ReactElement, ReactNode } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { fileTabPaths } from '@pages/features/shared'
import { joinClasses } from '@pages/ui-kit'
import styles from './FileSideBar.module.css'

interface FileMenuItemProps {
  /** The page that it opens. */
  url: string
  /** It also stands for pages without an entry of their own. */
  isFirst?: boolean
  icon?: ReactElement
  /** At the right end, while the pointer is on the entry. */
  tool?: ReactNode
  children: ReactNode
}

const isClassPage = (path: string) => path.startsWith(`${fileTabPaths.classWorkspace}/`)

export function FileMenuItem({ url, isFirst, icon, tool, children }: FileMenuItemProps) {
  const { pathname } = useLocation()
  const navigate = useNavigate()
  const isActive = isFirst ? !isClassPage(pathname) : pathname === url
  const open = () => void navigate(url)
  return (
    <div
      className={joinClasses(styles.entry, isActive && styles.active)}
      role="link"
      tabIndex={0}
      aria-current={isActive ? 'page' : undefined}
      onClick={open}
      onKeyDown={({ key, target, currentTarget }: KeyboardEvent) => {
        if (key === 'Enter' && target === currentTarget) open()
      }}
    >
      {icon && <span className={styles.icon}>{icon}</span>}
      <span className={styles.title}>{children}</span>
      {tool}
    </div>
  )
}
