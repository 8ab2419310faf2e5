import type { ReactNode } from 'react'
import { getDragWay } from '@pages/stores/global'
import { Layout } from '@pages/ui-kit'
import { WindowKey } from '@shared/window-keys'
import styles from './PreviewLayout.module.css'

interface PreviewLayoutProps {
  fileName: string
  /** At the right of the bar. */
  tools?: ReactNode
  /** The file. */
  children: ReactNode
}

export const PreviewLayout = ({ fileName, tools, children }: PreviewLayoutProps) => (
  <div className={styles.page}>
    <Layout.Toolbar
      windowKey={WindowKey.filePreview}
      dragWay={getDragWay()}
      canMaximize
      toolGap={16}
      dividerGap={16}
      headerClassName={styles.bar}
      left={<div className={styles.fileName}>{fileName}</div>}
      right={tools}
    />
    <div className={styles.content}>{children}</div>
  </div>
)
