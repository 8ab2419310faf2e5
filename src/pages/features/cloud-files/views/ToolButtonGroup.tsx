import type { ReactNode } from 'react'
import { Space } from '@pages/ui-kit'
import styles from './ToolButtonGroup.module.css'

/** Text buttons with thin lines between them. */
export const ToolButtonGroup = ({ children }: { children: ReactNode }) => (
  <Space size={4} split={<span className={styles.divider} />}>
    {children}
  </Space>
)
