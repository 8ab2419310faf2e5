import { Configuration } from '@pages/features/teaching'
import { InClassPage } from '@pages/features/teaching/in-class'
import { GlobalStore } from '@pages/stores/global'
import { Spin } from '@pages/ui-kit'
import styles from './TeachingManagement.module.css'

/** The running class, or the way into one. */
export function TeachingManagement() {
  const { isWaitingForDevice, isTeaching } = GlobalStore((state) => ({
    isWaitingForDevice: !state.device.deviceId && state.isLoginMode(),
    isTeaching: state.isTeaching(),
  }))
  if (isWaitingForDevice) {
    return (
      <div className={styles.waiting}>
        <Spin />
      </div>
    )
  }
  return isTeaching ? <InClassPage /> : <Configuration />
}
