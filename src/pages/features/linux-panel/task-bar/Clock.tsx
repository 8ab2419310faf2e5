import dayjs from 'dayjs'
import { useEffect, useState } from 'react'
import styles from './TaskBar.module.css'

const tickMs = 10_000

export function Clock() {
  const [now, setNow] = useState(() => dayjs())
  useEffect(() => {
    const timer = setInterval(() => setNow(dayjs()), tickMs)
    return () => clearInterval(timer)
  }, [])
  // In Chinese "A" would be a time of day such as 下午.
  const time = now.locale('en').format('h:mm A')
  const date = now.format('M/D/YYYY')
  return (
    <div className={styles.clock} title={`${time} ${date}`}>
      <div>{time}</div>
      <div>{date}</div>
    </div>
  )
}
