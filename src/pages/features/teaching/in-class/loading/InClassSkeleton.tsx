import type { CSSProperties } from 'react'
import { joinClasses } from '@pages/ui-kit'
import styles from './InClassSkeleton.module.css'

/** Stands where something will be. */
const Skeleton = ({ style, className }: { style?: CSSProperties; className?: string }) => (
  <div className={joinClasses(styles.block, className)} style={style} />
)

const tiles = Array.from({ length: 80 }, (_, index) => index)

export const InClassSkeleton = () => (
  <div className={styles.page}>
    <Skeleton style={{ width: 244, height: 36, marginBottom: 8 }} />
    <Skeleton style={{ width: 726, height: 36, marginBottom: 24 }} />
    <Skeleton style={{ height: 36, marginBottom: 24 }} />
    <div className={styles.tiles}>
      {tiles.map((tile) => (
        <Skeleton key={tile} style={{ width: 128, height: 76 }} />
      ))}
    </div>
  </div>
)
