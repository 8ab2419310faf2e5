import { useState } from 'react'
import { SmallWindow, Tab } from '@pages/ui-kit'
import { WindowKey } from '@shared/window-keys'
import type { InteractionInfo } from '../createInteractionState'
import { getInteractionResults } from '../getInteractionResults'
import { useInteractionActions } from '../useInteractionActions'
import { AnswerBars } from './AnswerBars'
import { AnswerTable } from './AnswerTable'
import styles from './ResultsView.module.css'

/** What came out. Answers that arrive now don't change it. */
export function ResultsView({ info }: { info: InteractionInfo }) {
  const { endInteraction } = useInteractionActions()
  const [results] = useState(() => getInteractionResults(info))
  const { answer, precision, averageTime, bars, rows } = results
  return (
    <SmallWindow windowKey={WindowKey.interaction} title="答题详情" onClose={() => void endInteraction()}>
      <main className={styles.results}>
        <dl className={styles.summary}>
          <Figure label="正确答案" value={answer} />
          <Figure label="正确率" value={`${precision}%`} />
          <Figure label="用时(s)" value={averageTime} />
        </dl>
        <Tab
          items={[
            { key: 'distribution', label: '作答分布', children: <AnswerBars bars={bars} /> },
            { key: 'detail', label: '作答详情', children: <AnswerTable rows={rows} /> },
          ]}
        />
      </main>
    </SmallWindow>
  )
}

const Figure = ({ label, value }: { label: string; value: string }) => (
  <div>
    <dt>{label}</dt>
    <dd>{value}</dd>
  </div>
)
