/*
 * Draws the percent as a figure and a bar, with a description below; it keeps no state and passes
 * the percent on as given, without rounding or limiting it.
 */
import { Progress } from '@pages/ui-kit'
import styles from './UpdateProgressView.module.css'

const gradient = 'linear-gradient(to left, var(--progress-primary-color-1), var(--progress-primary-color-2))'

export function UpdateProgressView({ percent, description }: { percent: number; description: string }) {
  return (
    <div>
      <div className={styles.figures}>
        当前进度
        <span>
          <b>{percent}</b> %
        </span>
      </div>
      <Progress percent={percent} strokeWidth={8} strokeColor={gradient} />
      <p className={styles.description}>{description}</p>
    </div>
  )
}
