import type { ReactNode } from 'react'
import type { DeviceItem, DeviceScaleInfo } from '@pages/classroom'
import { seatingConstants } from '@pages/features/teaching/seating'
import styles from './DeviceGroupBox.module.css'
import { DeviceTile } from './DeviceTile'
import { GroupNameLabel } from './GroupNameLabel'

export interface DeviceGroupBoxProps {
  group: DeviceItem
  scale: DeviceScaleInfo
  /** Without these two, the group is a copy that can't be worked with. */
  header?: ReactNode
  children?: ReactNode
}

const { tileWidth, tileHeight, groupHeaderHeight, gridColumnPadding, gridRowPadding, containerPadding } =
  seatingConstants

/** From a tile's edge to its screen, with which the name is in line. */
const screenInsetPx = 4

/** A group with its tiles row by row. */
export function DeviceGroupBox({ group, scale, header, children }: DeviceGroupBoxProps) {
  const { itemScaleX: x, itemScaleY: y } = scale
  return (
    <div className={styles.group} style={{ width: group.size.width * x, height: group.size.height * y }}>
      <div
        className={styles.header}
        style={{ height: groupHeaderHeight * y, paddingLeft: containerPadding * x + screenInsetPx }}
      >
        {header ?? <GroupNameLabel name={group.name} />}
      </div>
      <div
        className={styles.grid}
        style={{
          gridTemplateColumns: `repeat(auto-fill, ${tileWidth * x}px)`,
          gridAutoRows: tileHeight * y,
          gap: `${gridRowPadding * y}px ${gridColumnPadding * x}px`,
          paddingLeft: containerPadding * x,
        }}
      >
        {children ?? group.children?.map((tile) => <DeviceTile key={tile.uid} tile={tile} scale={scale} isCopy />)}
      </div>
    </div>
  )
}
