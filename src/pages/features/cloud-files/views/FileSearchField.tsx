import { throttle } from 'lodash-es'
import { useEffect, useMemo, useRef } from 'react'
import { TextInput, type TextInputHandle } from '@pages/ui-kit'
import styles from './FileSearchField.module.css'

interface FileSearchFieldProps {
  placeholder: string
  /** What the field begins with. Once it is gone, the field is empty too. */
  searchKey?: string
  onSearch: (key: string) => void
}

const searchMs = 1000

/** Searches while the teacher types, at most once a second. */
export function FileSearchField({ placeholder, searchKey, onSearch }: FileSearchFieldProps) {
  const field = useRef<TextInputHandle>(null)
  const search = useMemo(() => throttle(onSearch, searchMs), [onSearch])
  useEffect(() => () => search.cancel(), [search])
  useEffect(() => {
    if (!searchKey) field.current?.clear()
  }, [searchKey])
  return (
    <TextInput
      ref={field}
      type="search"
      allowClear
      className={styles.field}
      placeholder={placeholder}
      initialValue={searchKey}
      onChange={({ target }) => search(target.value)}
    />
  )
}
