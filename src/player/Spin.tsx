import { useEffect, useState } from 'react'

const patienceMs = 5000

/** Says so when it takes long. */
export function Spin() {
  const [isSlow, setSlow] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setSlow(true), patienceMs)
    return () => clearTimeout(timer)
  }, [])
  return (
    <div className="player-waiting" aria-live="polite" aria-busy="true">
      <span className="spin-dot spin-dot-spin">
        {[1, 2, 3, 4].map((dot) => (
          <i key={dot} className="spin-dot-item" />
        ))}
      </span>
      {isSlow && <p>课件加载较慢，请稍候</p>}
    </div>
  )
}
