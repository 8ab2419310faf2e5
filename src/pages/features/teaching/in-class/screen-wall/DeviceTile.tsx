import { memo } from 'react'
import type { DeviceItem, DeviceScaleInfo } from '@pages/classroom'
import { GlobalStore } from '@pages/stores/global'
import { joinClasses } from '@pages/ui-kit'
import { CaptionTooltip } from './CaptionTooltip'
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
  const caption = { className: styles.caption, style: { maxWidth: width - captionInsetPx } }
  return (
    <div
      className={joinClasses(styles.tile, isSelected && styles.selected)}
      style={{ width, height: size.height * scale.itemScaleY }}
    >
      <DeviceTileScreen device={device} screenScale={scale.screenScale} />
      {isCopy ? (
        <span {...caption}>{text}</span>
      ) : (
        <CaptionTooltip {...caption} title={tooltip}>
          {text}
        </CaptionTooltip>
      )}
    </div>
  )
})
