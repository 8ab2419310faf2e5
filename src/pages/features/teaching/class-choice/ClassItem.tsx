import { Tooltip } from 'antd'
import { useEffect } from 'react'
import type { WorkspaceClass } from '@pages/classroom'
import { joinClasses, Radio } from '@pages/ui-kit'
import styles from './ClassItem.module.css'

interface ClassItemProps {
  item: WorkspaceClass
  checked: boolean
  /** Nothing: the choice is taken back. */
  onClick: (item?: WorkspaceClass) => void
}

const longestShownName = 16

export function ClassItem({ item, checked, onClick }: ClassItemProps) {
  useEffect(() => {
    if (item.defaultClass) onClick(item)
  }, [item, onClick])
  const toggle = () => onClick(checked ? undefined : item)

  return (
    <div className={joinClasses(styles.tile, checked && styles.checked)} title={item.unitName} onClick={toggle}>
      <div className={styles.texts}>
        <Tooltip title={item.className.length > longestShownName ? item.className : undefined}>
          <div className={styles.name}>{item.className}</div>
        </Tooltip>
        {!item.defaultClass && <div className={styles.count}>{item.studentCount}人</div>}
      </div>
      <Radio checked={checked} onClick={toggle} />
    </div>
  )
}
