/*
 * Draws the first step of the wizard, where title, author, dynasty and kind of the poem are chosen
 * beside a live book cover. It keeps no state: what is shown comes from `poem`, and each field
 * hands back just the part it changed through `onChange`. Choosing a kind also replaces `rows`
 * with fresh empty ones and drops the translations, since verse has two halves a row and prose has
 * one text.
 */
import { Input, Radio, Select } from 'antd'
import { BookCover } from '../browse/BookCover'
import { dynastyOrder } from '../browse/dynasties'
import type { NewPoem } from './NewPoem'
import { startRows } from './poemRows'

const dynasties = dynastyOrder.map((value) => ({ value, label: value }))
const kinds = [
  { value: true, label: '诗' },
  { value: false, label: '其他文体' },
]

/**
 * The steps for the original text and for the translation extend these props with an `onError`.
 */
export interface PoemStepProps {
  poem: NewPoem
  /** Moving the caret ends one text and begins another, so changes may follow each other before `poem` does. */
  onChange(change: Partial<NewPoem> | ((poem: NewPoem) => Partial<NewPoem>)): void
}

export function PoemInfoStep({ poem: { title, author, dynasty, isVerse }, onChange }: PoemStepProps) {
  // antd's Select shows its placeholder while the value is undefined, not while it is an empty
  // text, so an unset dynasty is turned into undefined.
  return (
    <div className="info">
      <BookCover title={title || '古诗题目'} author={author || '诗人'} dynasty={dynasty || '朝代'} />
      <div className="fields">
        <Input
          aria-label="题目"
          placeholder="请输入诗词题目"
          maxLength={18}
          value={title}
          onChange={({ target }) => onChange({ title: target.value })}
        />
        <Input
          aria-label="作者"
          placeholder="请输入作者名称"
          maxLength={4}
          value={author}
          onChange={({ target }) => onChange({ author: target.value })}
        />
        <Select
          aria-label="朝代"
          placeholder="请选择朝代"
          value={dynasty || undefined}
          options={dynasties}
          onChange={(value) => onChange({ dynasty: value })}
        />
        <Radio.Group
          aria-label="文体"
          options={kinds}
          value={isVerse}
          // The rows of both kinds differ.
          onChange={({ target: { value } }) => onChange({ isVerse: value, rows: startRows(value), translations: [] })}
        />
      </div>
    </div>
  )
}
