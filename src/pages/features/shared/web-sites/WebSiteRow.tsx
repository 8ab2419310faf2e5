import { useRef, useState } from 'react'
import { Button, DeleteIcon, TextInput } from '@pages/ui-kit'
import { isWebSite, notWebSiteText } from './isWebSite'
import styles from './WebSiteRow.module.css'

interface WebSite {
  url: string
  desc: string
}

interface WebSiteRowProps {
  entry: WebSite
  /** What the second field is for. */
  descPlaceholder: string
  isTaken: (url: string) => boolean
  onChange: (entry: Partial<WebSite>) => void
  /** Absent: the row can't be removed. */
  onRemove?: () => void
}

/** A website in a list that the teacher writes. */
export function WebSiteRow({ entry, descPlaceholder, isTaken, onChange, onRemove }: WebSiteRowProps) {
  const [text, setText] = useState(entry.url)
  const [error, setError] = useState('')
  const urlBefore = useRef(entry.url)

  /** On the way to its own address a text may be that of another row; until it differs, the row keeps what it had. */
  function typeUrl(typed: string) {
    const url = typed.trim()
    const isDouble = url !== '' && isTaken(url)
    setText(typed)
    setError(isDouble ? '输入内容已存在' : '')
    onChange({ url: isDouble ? urlBefore.current : url })
  }

  return (
    <div className={styles.row}>
      <TextInput
        className={styles.url}
        placeholder="请输入网址（必填）"
        value={text}
        maxLength={300}
        autoFocus={!entry.url}
        allowClear
        allowError
        errorText={error}
        onFocus={() => (urlBefore.current = entry.url)}
        onBlur={() => {
          setText(entry.url)
          if (entry.url && !isWebSite(entry.url)) setError(notWebSiteText)
        }}
        onChange={({ target }) => typeUrl(target.value)}
      />
      <TextInput
        className={styles.desc}
        placeholder={descPlaceholder}
        initialValue={entry.desc}
        maxLength={30}
        allowClear
        onChange={({ target }) => onChange({ desc: target.value.trim() })}
      />
      <Button type="text" title="删除" icon={<DeleteIcon />} disabled={!onRemove} onClick={onRemove} />
    </div>
  )
}
