import { RecordNameCell } from '@pages/features/cloud-files'
import { Button, Confirm, Dropdown, EllipsisText, MoreHorizontalIcon, TextInput } from '@pages/ui-kit'
import type { ExamPaper } from '../paper/examQuestion'
import { deletePaper, editAndPreview, enableRename, updateExamsPaperName } from '../paper/paperActions'
import styles from './PaperNameCell.module.css'

const askToDelete = ({ paperName, paperUid }: ExamPaper) =>
  Confirm.warn({
    title: (
      <span className={styles.question}>
        确定删除 【<EllipsisText text={paperName} ellipsis />】
      </span>
    ),
    content: '确定后，您将无法再查看该考试内容',
    okText: '确 定',
    cancelText: '取 消',
    onOk: () => deletePaper(paperUid),
  })

export function PaperNameCell({ paper }: { paper: ExamPaper }) {
  const entries = [
    { key: 'edit', label: '编辑并预览', onClick: () => editAndPreview(paper.paperUid) },
    { key: 'rename', label: '重命名', onClick: () => enableRename(paper) },
    { key: 'delete', label: '删除', danger: true, onClick: () => askToDelete(paper) },
  ]
  return (
    <RecordNameCell
      left={paper.edit ? <PaperNameField paper={paper} /> : <EllipsisText text={paper.paperName} ellipsis />}
      right={
        <Dropdown trigger={['click']} placement="bottomRight" menu={{ items: entries }}>
          <Button type="text" title="更多">
            <MoreHorizontalIcon fontSize={16} />
          </Button>
        </Dropdown>
      }
    />
  )
}

const PaperNameField = ({ paper }: { paper: ExamPaper }) => (
  <TextInput
    autoFocus
    autoSelect
    initialValue={paper.paperName}
    maxLength={255}
    onEnter={({ currentTarget }) => currentTarget.blur()}
    onBlur={({ target }) => updateExamsPaperName(paper, target.value)}
  />
)
