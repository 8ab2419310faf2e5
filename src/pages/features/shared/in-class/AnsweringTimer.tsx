import { useEffect, useState } from 'react'

const twoDigits = (value: number) => String(value).padStart(2, '0')

interface AnsweringTimerProps {
  /** Milliseconds since the epoch; when it was first drawn, if absent. */
  startTime?: number
  isStopped: boolean
}

/** Minutes and seconds. Once stopped, it stays so. */
export function AnsweringTimer({ startTime, isStopped }: AnsweringTimerProps) {
  const [seconds, setSeconds] = useState(() => (startTime ? Math.floor((Date.now() - startTime) / 1000) : 0))
  const [isRunning, setRunning] = useState(true)
  if (isStopped && isRunning) setRunning(false)

  useEffect(() => {
    if (!isRunning) return
    const timer = setInterval(() => setSeconds((count) => count + 1), 1000)
    return () => clearInterval(timer)
  }, [isRunning])
  return (
    <time>
      {twoDigits(Math.floor(seconds / 60) % 60)}:{twoDigits(seconds % 60)}
    </time>
  )
}
