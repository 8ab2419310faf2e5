import { Tooltip } from 'antd'
import { joinClasses } from '@pages/ui-kit'
import type { AnswerBar } from '../getInteractionResults'
import styles from './AnswerBars.module.css'
import { NameList } from './NameList'

const fullHeightPx = 160
const wideBars = 6

/** How many students chose each option. The right ones stand out. */
export const AnswerBars = ({ bars }: { bars: AnswerBar[] }) => (
  <div className={joinClasses(styles.bars, bars.length > wideBars && styles.narrow)}>
    {bars.map(({ label, names, share, isRight }) => (
      <Tooltip key={label} title={<NameList label={label} names={names} />}>
        <div className={styles.column}>
          {names.length}人
          <div className={joinClasses(styles.bar, isRight && styles.right)} style={{ height: share * fullHeightPx }} />
          <span className={styles.label}>{label}</span>
        </div>
      </Tooltip>
    ))}
  </div>
)
