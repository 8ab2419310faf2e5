import { NoticeCarousel } from '@pages/features/shared'
import { DataTable, fileTableStyles, joinClasses } from '@pages/ui-kit'
import styles from './ExamsScore.module.css'
import { NoExamAnswers } from './NoExamAnswers'
import { rankExamResults } from './rankExamResults'
import { useExamAnswers } from './useExamAnswers'

const examRatingNotices = [
  {
    id: '1',
    message: '温馨提示：以下评分结果仅供教师参考，不建议直接公布学生的排名信息',
    noClosed: true,
  },
]

/** Students hand in their last answers shortly after the end. */
const lateAnswers = { gapMs: 5000, reads: 3 }

const columns = [
  { title: '排名', dataIndex: 'sort', width: '12%' },
  { title: '学号', dataIndex: ['studentInfo', 'studentCode'] },
  { title: '姓名', dataIndex: ['studentInfo', 'studentName'] },
  { title: 'IP', dataIndex: ['deviceInfo', 'ipAddress'] },
  { title: '班级', dataIndex: ['studentInfo', 'className'] },
  { title: '考试总分', dataIndex: ['studentExamInfo', 'correctScore'], width: '14%' },
]

export function ExamsScore({ examUid }: { examUid: string }) {
  const { answers, hasFailed } = useExamAnswers(examUid, lateAnswers)
  return (
    <div className={styles.scores}>
      <NoticeCarousel data={examRatingNotices} onClose={() => {}} />
      {answers.length > 0 ? (
        <DataTable
          className={joinClasses(fileTableStyles.fileTable, styles.table)}
          rowKey="uid"
          columns={columns}
          dataSource={rankExamResults(answers)}
          pagination={false}
          sticky
        />
      ) : (
        <NoExamAnswers hasFailed={hasFailed} />
      )}
    </div>
  )
}
