import { RankBadge } from '@pages/features/shared'
import { DataTable, EllipsisText } from '@pages/ui-kit'
import type { AnswerRow } from '../getInteractionResults'
import styles from './AnswerTable.module.css'

/** Who answered what, the best first. */
export const AnswerTable = ({ rows }: { rows: AnswerRow[] }) => (
  <DataTable<AnswerRow>
    size="small"
    rowKey="uid"
    dataSource={rows}
    pagination={false}
    scroll={{ y: 200 }}
    columns={[
      { title: '排名', width: 56, align: 'center', render: (_, _row, index) => <RankBadge place={index} /> },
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
