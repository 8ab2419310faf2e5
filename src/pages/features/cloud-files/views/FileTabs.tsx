import type { ReactNode } from 'react'
import type { Breadcrumb } from '@pages/files'
import { fileTableStyles, joinClasses, Tab } from '@pages/ui-kit'
import { FileBreadcrumb } from './FileBreadcrumb'
import styles from './FileTabs.module.css'

interface FileTabsProps<Key extends string> {
  activeKey: Key
  onChange: (key: Key) => void
  /** Stand at the right end of the tabs. */
  tools: ReactNode
  items: { key: Key; label: string; children: ReactNode }[]
}

/** Lists of files that share a page. */
export const FileTabs = <Key extends string>({ activeKey, onChange, tools, items }: FileTabsProps<Key>) => (
  <Tab
    className={joinClasses(fileTableStyles.fileTab, styles.tabs)}
    activeKey={activeKey}
    onChange={(key) => onChange(key as Key)}
    tabBarExtraContent={tools}
    items={items}
  />
)

interface FilePaneProps {
  /** The way to the open folder. */
  breadcrumbs: Breadcrumb[]
  /** Goes back to a folder on the way. */
  prev: (key: string) => void
  /** Stands behind the way. */
  aside?: ReactNode
  /** Stands over the way. */
  notice?: ReactNode
  children: ReactNode
}

/** A folder with the way to it. What is in it takes the room that is left. */
export const FilePane = ({ breadcrumbs, prev, aside, notice, children }: FilePaneProps) => (
  <div className={styles.pane}>
    {notice}
    <div className={styles.way}>
      <FileBreadcrumb ellipsis items={breadcrumbs} onItemClick={({ key }) => prev(key)} />
      {aside}
    </div>
    {children}
  </div>
)
