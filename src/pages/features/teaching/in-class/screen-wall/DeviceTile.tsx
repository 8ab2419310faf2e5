import { Tooltip } from 'antd'
import { memo } from 'react'
import type { DeviceItem, DeviceScaleInfo } from '@pages/classroom'
import { GlobalStore } from '@pages/stores/global'
import { joinClasses } from '@pages/ui-kit'
import styles from './DeviceTile.module.css'
import { DeviceTileScreen } from './DeviceTileScreen'
import { tileCaption } from './tileCaption'

export interface DeviceTileProps {
  tile: DeviceItem
  scale: DeviceScaleInfo
  isSelected?: boolean
  /** Follows the pointer in a drag. */
  isCopy?: boolean
}

/** Left for the caption's inset and the tile's edge. */
const captionInsetPx = 18

/** One student device on the wall. */
export const DeviceTile = memo(function DeviceTile({ tile, scale, isSelected, isCopy }: DeviceTileProps) {
  const { displayKey, isNoLoginMode } = GlobalStore((state) => ({
    displayKey: state.teachingDeviceDisplayInfoKey,
    isNoLoginMode: state.isNoLoginMode(),
  }))
  const { item: device, size } = tile
  if (!device) return null

  const width = size.width * scale.itemScaleX
  const { text, tooltip } = tileCaption(device, displayKey, isNoLoginMode)
  const caption = (
    <span className={styles.caption} style={{ maxWidth: width - captionInsetPx }}>
      {text}
    </span>
  )
  return (
    <div
      className={joinClasses(styles.tile, isSelected && styles.selected)}
      style={{ width, height: size.height * scale.itemScaleY }}
    >
      <DeviceTileScreen device={device} screenScale={scale.screenScale} />
      {isCopy ? (
        caption
      ) : (
        <Tooltip title={tooltip} placement="bottomLeft" arrow={false} mouseEnterDelay={0.5} align={{ offset: [0, 7] }}>
          {caption}
        </Tooltip>
      )}
    </div>
  )
})
