import { DataTable, EllipsisText, ToolIcon } from '@pages/ui-kit'
import type { AnswerRow } from '../getInteractionResults'
import styles from './AnswerTable.module.css'

const medals = [
  { title: '第一名', colour: styles.gold },
  { title: '第二名', colour: styles.silver },
  { title: '第三名', colour: styles.bronze },
]

const Rank = ({ place }: { place: number }) => {
  const medal = medals[place]
  if (!medal) return <>{place + 1}</>
  return (
    <span title={medal.title}>
      <ToolIcon name="medal" active className={medal.colour} />
    </span>
  )
}

/** Who answered what, the best first. */
export const AnswerTable = ({ rows }: { rows: AnswerRow[] }) => (
  <DataTable<AnswerRow>
    className={styles.table}
    size="small"
    rowKey="uid"
    dataSource={rows}
    pagination={false}
    scroll={{ y: 200 }}
    columns={[
      { title: '排名', width: 56, align: 'center', render: (_, _row, index) => <Rank place={index} /> },
      { title: '学生姓名', render: (_, { studentName }) => <EllipsisText text={studentName} ellipsis /> },
      { title: '用时', width: 80, render: (_, { duration }) => `${(duration / 1000).toFixed(1)}s` },
      {
        title: '答案',
        width: 96,
        render: (_, { letters }) =>
          letters.map(({ letter, isRight }) => (
            <span key={letter} className={isRight ? undefined : styles.wrong}>
              {letter}
            </span>
          )),
      },
    ]}
  />
)
