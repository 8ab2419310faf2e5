import { joinClasses } from '../joinClasses'
import styles from './LogoHeader.module.css'

/** The teacher's screen over those of the students, one of them chosen. */
export function ProductLogo({ className }: { className?: string }) {
  return (
    <svg className={className} viewBox="0 0 28 28" aria-hidden>
      <rect width="28" height="28" rx="7" fill="#1764E0" />
      <rect x="6" y="7" width="16" height="10" rx="1.5" fill="#fff" />
      <rect x="6" y="19.5" width="4" height="3" rx="1" fill="#B9D1F7" />
      <rect x="12" y="19.5" width="4" height="3" rx="1" fill="#FFB65D" />
      <rect x="18" y="19.5" width="4" height="3" rx="1" fill="#B9D1F7" />
    </svg>
  )
}

export function LogoHeader({ size = 'normal' }: { size?: 'normal' | 'small' }) {
  return (
    <div className={joinClasses(styles.header, styles[size])}>
      <ProductLogo className={styles.logo} />
      Dravo
    </div>
  )
}
