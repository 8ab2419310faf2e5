import { type ReactNode, useState } from 'react'
import { Button, Checkbox, CloseIcon, Spin, TextInput } from '@pages/ui-kit'
import { ApplicationName } from './ApplicationName'
import styles from './ApplicationPicker.module.css'

export interface PickableApplication {
  key: string
  name: string
  icoPath?: string | null
  /** What will be started, where it is up to a student device. */
  path?: string
}

interface ApplicationPickerProps {
  applications: PickableApplication[]
  selected: PickableApplication[]
  isLoading?: boolean
  /** So many can be ticked. */
  limit?: number
  searchPlaceholder: string
  /** Stands where there are no applications at all. */
  emptyText?: string
  /** Stands under the applications. */
  footer?: ReactNode
  onToggle: (key: string, isTicked: boolean) => void
  onClear: () => void
}

/** The applications of a student device on the left, the chosen ones on the right. */
export const ApplicationPicker = (props: ApplicationPickerProps) => (
  <div className={styles.panels}>
    <section className={styles.panel}>{props.isLoading ? <Spin /> : <Choices {...props} />}</section>
    <section className={styles.panel}>
      <Selected {...props} />
    </section>
  </div>
)

function Choices(props: ApplicationPickerProps) {
  const { applications, selected, limit = Infinity, searchPlaceholder, emptyText, footer, onToggle } = props
  const [searchText, setSearchText] = useState('')
  const found = applications.filter(({ name }) => name.toLowerCase().includes(searchText.toLowerCase()))
  const isTicked = (key: string) => selected.some((one) => one.key === key)
  return (
    <>
      <TextInput
        type="search"
        placeholder={searchPlaceholder}
        allowClear
        onChange={({ target }) => setSearchText(target.value)}
      />
      <div className={styles.list}>
        {found.map(({ key, name, icoPath, path }) => (
          <div key={key} className={styles.entry}>
            <Checkbox
              checked={isTicked(key)}
              disabled={selected.length >= limit && !isTicked(key)}
              onChange={(ticked) => onToggle(key, ticked)}
            >
              <ApplicationName name={name} icoPath={icoPath} path={path} searchText={searchText} />
            </Checkbox>
          </div>
        ))}
        {found.length === 0 && <div className={styles.nothing}>{searchText ? '暂无搜索结果' : emptyText}</div>}
      </div>
      {footer}
    </>
  )
}

function Selected({ selected, onToggle, onClear }: ApplicationPickerProps) {
  const count = selected.length
  return (
    <>
      <div className={styles.head}>
        <span>
          已选 <span className={count > 0 ? styles.count : undefined}>{count}</span> 个
        </span>
        {count > 0 && (
          <Button type="link" onClick={onClear}>
            清空
          </Button>
        )}
      </div>
      <div className={styles.list}>
        {selected.map(({ key, name, icoPath, path }) => (
          <div key={key} className={styles.entry}>
            <ApplicationName name={name} icoPath={icoPath} path={path} />
            <Button type="text" size="small" title="移除" icon={<CloseIcon />} onClick={() => onToggle(key, false)} />
          </div>
        ))}
      </div>
    </>
  )
}
