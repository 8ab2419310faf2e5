import { uuid } from '@shared/registry'
import { type CSSProperties, forwardRef, useEffect, useImperativeHandle, useRef, useState } from 'react'
import styles from './SlideCaptcha.module.css'

/** Goes with every later login of the form. */
export interface CaptchaResult {
  captcha: string
  key: string
}

export interface CaptchaHandle {
  /** Asks the user to pass. */
  verify: () => void
  reset: () => void
}

interface SlideCaptchaProps {
  onReady: () => void
  onSuccess: (result: CaptchaResult) => void
}

const end = 100

/** A slider to be drawn to its end. It stands where the account service's own widget goes. */
export const SlideCaptcha = forwardRef<CaptchaHandle, SlideCaptchaProps>(function SlideCaptcha(props, ref) {
  const [place, setPlace] = useState(0)
  const slider = useRef<HTMLInputElement>(null)
  useImperativeHandle(ref, () => ({ verify: () => slider.current?.focus(), reset: () => setPlace(0) }))

  const ready = useRef(props.onReady)
  useEffect(() => ready.current(), [])

  function moveTo(next: number) {
    setPlace(next)
    if (next === end) props.onSuccess({ captcha: 'slide', key: uuid() })
  }

  return (
    <div className={styles.captcha} style={{ '--place': place / end } as CSSProperties}>
      <span className={styles.hint}>按住滑块，拖到最右边</span>
      <input
        ref={slider}
        type="range"
        max={end}
        value={place}
        aria-label="按住滑块，拖到最右边"
        onChange={({ target }) => moveTo(target.valueAsNumber)}
        onPointerUp={() => setPlace(0)}
      />
    </div>
  )
})
