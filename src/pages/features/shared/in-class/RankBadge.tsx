import { ToolIcon } from '@pages/ui-kit'
import styles from './RankBadge.module.css'

const medals = [
  { title: '第一名', colour: styles.gold },
  { title: '第二名', colour: styles.silver },
  { title: '第三名', colour: styles.bronze },
]

/** A medal for the first three, then the number. `place` counts from 0. */
export function RankBadge({ place }: { place: number }) {
  const medal = medals[place]
  if (!medal) return <>{place + 1}</>
  return (
    <span title={medal.title} className={medal.colour}>
      <ToolIcon name="medal" active />
    </span>
  )
}
