import { Button, Input, Menu, Select } from 'antd'
import { useState } from 'react'
import { EntryDialog } from '../../EntryDialog'
import { insertSlide } from '../insertElement'
import { activityForms, missingIn, type ActivityContent, type ActivityForm, type FormRow } from './activityForms'
import { createActivity } from './createActivity'

/** Each activity has a slide of its own. */
function insertActivity(form: ActivityForm, content: ActivityContent) {
  const { activity, items } = createActivity(form, content)
  return insertSlide(items, { activity: [activity] })
}

interface Field<Value> {
  caption: string
  value: Value
  change(value: Value): void
}

interface AnswersProps extends Field<string[]> {
  isOne?: boolean
  areSentences?: boolean
}

function Answers({ caption, value, change, isOne, areSentences }: AnswersProps) {
  return (
    <label>
      {caption}
      {isOne ? (
        <Input value={value[0] ?? ''} onChange={({ target }) => change(target.value ? [target.value] : [])} />
      ) : (
        <Select
          mode="tags"
          open={false}
          suffix={null}
          placeholder="输入后按回车"
          tokenSeparators={areSentences ? [] : ['、', '，', ',']}
          value={value}
          onChange={change}
        />
      )}
    </label>
  )
}

interface ActivityDialogProps {
  close(): void
  /** An activity that is there already, in place of a new one. */
  edited?: { form: ActivityForm; content: ActivityContent; save(content: ActivityContent): void }
}

/** The kinds at the left, the questions or groups of the chosen one at the right. A sample shows how it is meant. */
export function ActivityDialog({ close, edited }: ActivityDialogProps) {
  const [form, setForm] = useState(edited?.form ?? activityForms[0])
  /** By the keys of the kinds, so that a look at another kind loses nothing. */
  const [written, setWritten] = useState<Record<string, ActivityContent>>(
    edited ? { [edited.form.key]: edited.content } : {},
  )
  const [problem, setProblem] = useState<string>()
  const { row: captions, rows: limits, extras, isOneRight, hasSentences, sample } = form
  const content = written[form.key] ?? sample
  const { rows } = content

  const show = (next: ActivityForm) => {
    setForm(next)
    setProblem(undefined)
  }
  const setContent = (next: ActivityContent) => setWritten({ ...written, [form.key]: next })
  /** What distracts in the sample has no place among the author's own questions, where it would easily be overlooked. */
  const setRows = (next: FormRow[]) =>
    setContent({ rows: next, extras: content.extras === sample.extras ? [] : content.extras })
  const changeRow = (index: number, change: Partial<FormRow>) =>
    setRows(rows.with(index, { ...rows[index], ...change }))
  const insert = () => {
    const missing = missingIn(form, content)
    setProblem(missing)
    if (missing) return
    if (edited) edited.save(content)
    else void insertActivity(form, content)
    close()
  }
  return (
    <EntryDialog title="课堂活动" width={760} okText={edited ? '确定' : '插入'} onOk={insert} onCancel={close}>
      <div className="workbench-activity">
        <Menu
          selectedKeys={[form.key]}
          items={(edited ? [form] : activityForms).map(({ key, name }) => ({ key, label: name }))}
          onClick={({ key }) => show(activityForms.find((other) => other.key === key)!)}
        />
        <div>
          {rows.map(({ text, right, wrong }, index) => (
            // Rows have nothing of their own but their place.
            // oxlint-disable-next-line react/no-array-index-key
            <fieldset key={index}>
              {captions.text && (
                <label>
                  {captions.text}
                  <Input value={text} onChange={({ target }) => changeRow(index, { text: target.value })} />
                </label>
              )}
              {captions.right && (
                <Answers
                  caption={captions.right}
                  value={right}
                  isOne={isOneRight && right.length < 2}
                  areSentences={hasSentences}
                  change={(answers) => changeRow(index, { right: answers })}
                />
              )}
              {captions.wrong && (
                <Answers
                  caption={captions.wrong}
                  value={wrong}
                  areSentences={hasSentences}
                  change={(answers) => changeRow(index, { wrong: answers })}
                />
              )}
              {rows.length > limits.min && (
                <Button type="text" onClick={() => setRows(rows.toSpliced(index, 1))}>
                  删除
                </Button>
              )}
            </fieldset>
          ))}
          {rows.length < limits.max && (
            <Button onClick={() => setRows([...rows, { text: '', right: [], wrong: [] }])}>添加{limits.unit}</Button>
          )}
          {extras && (
            <fieldset>
              <Answers
                caption={extras}
                value={content.extras}
                change={(others) => setContent({ ...content, extras: others })}
              />
            </fieldset>
          )}
          <p role="alert" className="workbench-problem">
            {problem}
          </p>
        </div>
      </div>
    </EntryDialog>
  )
}
