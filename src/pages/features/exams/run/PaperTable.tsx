import type { TableColumnsType } from 'antd'
import dayjs from 'dayjs'
import { useEffect, useState } from 'react'
import { LoadErrorEmpty } from '@pages/features/shared'
import { GatewayClient } from '@pages/gateway'
import { Button, DataTable, Empty, fileTableStyles, joinClasses, Spin } from '@pages/ui-kit'
import type { ExamPaper } from '../paper/examQuestion'
import { examQuestionStore } from '../paper/examQuestionStore'
import { PaperNameCell } from './PaperNameCell'
import styles from './PaperTable.module.css'
import { startExamsCacheStorage } from './startExamsCacheStorage'

const columns: TableColumnsType<ExamPaper> = [
  { title: '试卷名', dataIndex: 'paperName', render: (_, paper) => <PaperNameCell paper={paper} /> },
  { title: '题目数量', dataIndex: 'quesNum', width: '16%' },
  {
    title: '更新时间',
    dataIndex: 'updateTime',
    width: '20%',
    render: formatUpdateTime,
    sorter: (one, other) => one.updateTime - other.updateTime,
    defaultSortOrder: 'descend',
  },
]

function formatUpdateTime(seconds?: number) {
  if (!seconds) return ''
  const time = dayjs.unix(seconds)
  return time.format(time.isSame(dayjs(), 'year') ? 'MM-DD HH:mm' : 'YYYY-MM-DD')
}

const choosePaper = ({ paperUid, paperName }: ExamPaper) =>
  startExamsCacheStorage.set(({ examsFormInfo }) => ({ examsFormInfo: { ...examsFormInfo, paperUid, paperName } }))

/** The stored papers, one of which can be chosen for an exam. */
export function PaperTable() {
  const papers = startExamsCacheStorage((state) => state.resources)
  const chosen = startExamsCacheStorage((state) => state.examsFormInfo?.paperUid)
  const { isLoading, hasFailed } = usePaperLoader()
  if (papers.length === 0) {
    const instead = hasFailed ? (
      <LoadErrorEmpty onClick={startExamsCacheStorage.get().refreshResource} />
    ) : isLoading ? (
      <Spin />
    ) : (
      <NoPapers />
    )
    return <div className={styles.papers}>{instead}</div>
  }
  return (
    <div className={styles.papers}>
      <DataTable
        className={joinClasses(fileTableStyles.fileTable, styles.table)}
        rowKey="paperUid"
        columns={columns}
        dataSource={papers}
        pagination={false}
        loading={isLoading && { indicator: <Spin /> }}
        sticky
        rowClassName={styles.paper}
        onRow={(paper) => ({
          onClick({ target }) {
            // The tools of a paper, its menu among them, and the field for its name stand in the row.
            if (!(target as Element).closest('button, input, [role=menu]')) choosePaper(paper)
          },
        })}
        rowSelection={{
          type: 'radio',
          selectedRowKeys: chosen ? [chosen] : [],
          onChange: (_, [paper]) => choosePaper(paper),
        }}
      />
    </div>
  )
}

function usePaperLoader() {
  const refreshTag = startExamsCacheStorage((state) => state.refreshTag)
  const [loadedTag, setLoadedTag] = useState<number>()
  const [hasFailed, setFailed] = useState(false)
  useEffect(() => {
    let isCurrent = true
    GatewayClient.get<ExamPaper[]>('/quendal-gateway/teaching/exam/v1/papers', null, { expects: 'list' })
      .then((resources) => {
        if (!isCurrent) return
        startExamsCacheStorage.set({ resources })
        setFailed(false)
      })
      .catch(() => isCurrent && setFailed(true))
      .finally(() => isCurrent && setLoadedTag(refreshTag))
    return () => {
      isCurrent = false
    }
  }, [refreshTag])
  return { isLoading: loadedTag !== refreshTag, hasFailed }
}

const createPaper = () => {
  startExamsCacheStorage.set({ settingsModalVisible: false })
  examQuestionStore.set({ importModalVisible: true })
}

const NoPapers = () => (
  <Empty
    image="fileEmpty"
    desc={
      <>
        暂无试卷，去
        <Button type="link" className={styles.create} onClick={createPaper}>
          创建
        </Button>
      </>
    }
  />
)
