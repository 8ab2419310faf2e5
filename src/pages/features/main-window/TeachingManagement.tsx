import { Configuration } from '@pages/features/teaching'
import { GlobalStore } from '@pages/stores/global'
import { Spin } from '@pages/ui-kit'
import { RunningClass } from './RunningClass'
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
  return isTeaching ? <RunningClass /> : <Configuration />
}
