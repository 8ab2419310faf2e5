/*
 * Draws the card in which one question is corrected: its status, doubt, text, options and score.
 * Each change goes to examQuestionStore under the uid of the question, and the result comes back
 * through the props. Status and ticked options follow the props, while the text and score fields
 * only take their starting value from them.
 */
import { Input, InputNumber } from 'antd'
import { memo } from 'react'
import { Alert, Button, Checkbox, joinClasses, NoticeIcon, SuccessIcon, TextInput, ToolIcon } from '@pages/ui-kit'
import { FieldLabel } from '../FieldLabel'
import { type ExamQuestion, ExamQuestionType, examQuestionTypeTexts } from '../paper/examQuestion'
import { examQuestionStore } from '../paper/examQuestionStore'
import styles from './EditItem.module.css'
import editorStyles from './ExamPaperEditor.module.css'

interface EditItemProps {
  /**
   * Must be a new object whenever something in it changes, or memo keeps the old card on screen.
   */
  question: ExamQuestion
  /** Counts from 1. */
  number: number
}

/**
 * Taken once when the module loads, and used for its methods only; state read from it would grow
 * stale.
 */
const store = examQuestionStore.get()

/** The fields keep their own texts: the store tells of a change one turn later, which would move the caret. */
export const EditItem = memo(function EditItem({ question, number }: EditItemProps) {
  // A doubt is shown apart from the check, so a question that passes can still carry one until
  // settleDoubt is called. NaN as quesScore stands for an empty field: it is shown as undefined,
  // and clearing the field, which gives null, stores NaN again.
  const { quesUid, quesType, quesContent, quesScore, doubt, checkSuccess, checkErrorText } = question
  return (
    <article id={quesUid} className={joinClasses(styles.card, !checkSuccess && styles.faulty)}>
      <header className={styles.header}>
        第{number}题<span className={editorStyles.tag}>{examQuestionTypeTexts[quesType]}</span>
        <span className={joinClasses(styles.status, !checkSuccess && styles.faulty)}>
          {checkSuccess ? <SuccessIcon /> : <NoticeIcon />} {checkErrorText || '识别成功'}
        </span>
        <Button
          type="text"
          size="small"
          className={styles.delete}
          title="删除题目"
          onClick={() => store.deleteQuestion(quesUid)}
        >
          <ToolIcon name="trash" fontSize={16} />
        </Button>
      </header>
      {doubt && (
        <Alert
          closeable={false}
          message={
            <>
              请对照原文档：{doubt}。
              <Button type="link" size="small" onClick={() => store.settleDoubt(quesUid)}>
                已核对
              </Button>
            </>
          }
        />
      )}
      <FieldLabel text="题目" />
      <Input.TextArea
        placeholder="请输入题目"
        autoSize={{ minRows: 2, maxRows: 6 }}
        defaultValue={quesContent}
        onChange={({ target }) => store.updateQuestionTitle(quesUid, target.value)}
      />
      <Options question={question} />
      <div className={styles.score}>
        <FieldLabel text="题型分值" />
        <InputNumber
          min={1}
          max={200}
          precision={0}
          suffix="分"
          defaultValue={Number.isNaN(quesScore) ? undefined : quesScore}
          onChange={(score) => store.updateQuestionScore(quesUid, score ?? NaN)}
        />
      </div>
    </article>
  )
})

/**
 * Draws the options with a box for each. A box is ticked when the option's label is in
 * correctAnswerArray, so ['A', 'C'] ticks A and C, while changes are addressed by optionUid.
 */
function Options({ question: { quesUid, quesType, optionDtos, correctAnswerArray } }: Pick<EditItemProps, 'question'>) {
  // The options of a true-or-false question can be neither added nor deleted, though their texts
  // and ticks can still change.
  const isChoice = quesType !== ExamQuestionType.trueOrfalse
  return (
    <>
      <div className={styles.optionsHead}>
        <FieldLabel text="选项 " />
        {isChoice && (
          <Button
            type="link"
            size="small"
            icon={<ToolIcon name="plus" />}
            onClick={() => store.addQuestionOption(quesUid)}
          >
            {' 添加选项'}
          </Button>
        )}
      </div>
      <div className={styles.hint}>勾选题目正确的选框，设置正确选项，多选题请勾选多个选项</div>
      {optionDtos.map(({ optionUid, option, optionsContent }) => (
        <div key={optionUid} className={styles.option}>
          <Checkbox
            checked={correctAnswerArray.includes(option)}
            onChange={(checked) => store.updateQuestionOptionChecked(quesUid, optionUid, checked)}
          >
            {option}.
          </Checkbox>
          <TextInput
            className={styles.optionText}
            placeholder="请输入选项"
            maxLength={200}
            initialValue={optionsContent}
            onChange={({ target }) => store.updateQuestionOptionContent(quesUid, optionUid, target.value)}
          />
          {isChoice && (
            <Button
              type="text"
              size="small"
              className={styles.delete}
              title="删除选项"
              onClick={() => store.deleteQuestionOption(quesUid, optionUid)}
            >
              <ToolIcon name="trash" fontSize={16} />
            </Button>
          )}
        </div>
      ))}
    </>
  )
}
