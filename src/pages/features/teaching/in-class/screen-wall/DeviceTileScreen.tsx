import { memo } from 'react'
import type { TeachingDevice } from '@pages/classroom'
import { isTemporaryDevice } from '@pages/features/teaching/devices'
import { seatingConstants } from '@pages/features/teaching/seating'
import { ScreenPlayer } from '@pages/screen-player'
import { GlobalStore } from '@pages/stores/global'
import { Tooltip, ToolIcon } from '@pages/ui-kit'
import styles from './DeviceTileScreen.module.css'
import { TileStatusOverlay } from './TileStatusOverlay'
import { tileScreenContent } from './tileScreenContent'
import { usePresentedTypes } from './presenters'

const badges = {
  mute: { title: '静音', icon: 'speaker-slash' },
  offline: { title: '断网', icon: 'wifi-slash' },
} as const

/** The student's live screen, or what keeps it from being seen. */
export const DeviceTileScreen = memo(function DeviceTileScreen({
  device,
  screenScale,
}: {
  device: TeachingDevice
  screenScale: number
}) {
  const width = seatingConstants.tileScreenWidth * screenScale
  const height = seatingConstants.tileScreenHeight * screenScale
  const isLoginMode = GlobalStore((state) => state.isLoginMode())
  const presentedTypes = usePresentedTypes(device.teachingDeviceUid)
  const { screen, tag, badge } = tileScreenContent(device, {
    isLoginMode,
    isTemporary: isTemporaryDevice(device),
    isPresenting: (type) => presentedTypes.includes(type),
  })

  return (
    <div className={styles.screen} style={{ width, height }}>
      {screen === 'black' && <div className={styles.black} />}
      {screen === 'live' && (
        <ScreenPlayer
          videoShm={device.videoShm}
          displayWidth={width}
          displayHeight={height}
          hiddenLoadingWithStarted={false}
        />
      )}
      {screen && screen !== 'live' && screen !== 'black' && (
        <TileStatusOverlay status={screen} screenScale={screenScale} />
      )}
      {tag && <span className={styles.tag}>{tag}</span>}
      {badge && (
        <span className={styles.badge}>
          <Tooltip title={badges[badge].title} placement="right">
            <ToolIcon name={badges[badge].icon} />
          </Tooltip>
        </span>
      )}
    </div>
  )
})
