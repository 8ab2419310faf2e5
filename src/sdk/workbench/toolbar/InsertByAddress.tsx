import { Input } from 'antd'
import { useEffect, useState } from 'react'
import { Emitter } from '../../kernel/base/Emitter'
import { EntryDialog } from '../EntryDialog'

interface Question {
  title: string
  /** By their captions, with what stands in them at first. */
  fields: Record<string, string>
  /** Answers what is wrong, if anything. */
  insert(values: string[]): string | undefined
}

const question = new Emitter<Question>()

/** Opens a dialog for an element that lies elsewhere and is found by what the author enters. */
export const askFor = (asked: Question) => question.fire(asked)

export function InsertByAddress() {
  const [asked, setAsked] = useState<Question>()
  const [problem, setProblem] = useState<string>()
  useEffect(() => {
    const subscription = question.event((next) => {
      setProblem(undefined)
      setAsked(next)
    })
    return () => subscription.dispose()
  }, [])
  if (!asked) return null

  const { title, fields, insert } = asked
  const close = () => setAsked(undefined)
  const finish = () => {
    const found = insert(Object.values(fields).map((value) => value.trim()))
    setProblem(found)
    if (!found) close()
  }
  return (
    <EntryDialog title={title} width={480} okText="插入" onOk={finish} onCancel={close}>
      {Object.entries(fields).map(([caption, value], index) => (
        <label key={caption} className="workbench-question">
          {caption}
          <Input
            autoFocus={index === 0}
            value={value}
            onChange={({ target }) => setAsked({ ...asked, fields: { ...fields, [caption]: target.value } })}
            onPressEnter={finish}
          />
        </label>
      ))}
      <p role="alert" className="workbench-problem">
        {problem}
      </p>
    </EntryDialog>
  )
}
