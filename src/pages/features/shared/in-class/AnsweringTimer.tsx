import { useEffect, useState } from 'react'

const twoDigits = (value: number) => String(value).padStart(2, '0')

/** Minutes and seconds since it was first drawn. Once stopped, it stays so. */
export function AnsweringTimer({ isStopped }: { isStopped: boolean }) {
  const [seconds, setSeconds] = useState(0)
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
