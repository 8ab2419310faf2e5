import { useEffect, useState } from 'react'
import { Configuration } from '@pages/features/teaching'
import { InClassPage } from '@pages/features/teaching/in-class'
import { GlobalStore } from '@pages/stores/global'
import { Empty, EmptyImage, Spin } from '@pages/ui-kit'
import styles from './TeachingManagement.module.css'

/** The running class, or the way into one. */
export function TeachingManagement() {
  const { isWaitingForDevice, isTeaching } = GlobalStore((state) => ({
    isWaitingForDevice: !state.device.deviceId && state.isLoginMode(),
    isTeaching: state.isTeaching(),
  }))
  if (isWaitingForDevice) return <WaitingForService />
  return isTeaching ? <InClassPage /> : <Configuration />
}

/** On a slow computer the classroom service takes some seconds to start. */
const patienceMs = 8000

/** The classroom service knows this computer. The page goes on by itself once it has answered. */
function WaitingForService() {
  const [isLate, setLate] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), patienceMs)
    return () => clearTimeout(timer)
  }, [])
  return (
    <div className={styles.waiting}>
      {isLate ? (
        <Empty
          image={EmptyImage.networkError}
          title="课堂服务未启动"
          desc="正在等待课堂服务，启动后将自动继续；若长时间无响应，请重启电脑"
        />
      ) : (
        <Spin />
      )}
    </div>
  )
}
