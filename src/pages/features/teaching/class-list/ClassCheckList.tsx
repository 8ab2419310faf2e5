/*
 * Shows classes as rows with a checkbox, optionally below a row for all of them. It holds no
 * state: a click works out the next selection from `data` and `selected` and passes it to
 * `onChange`, and the ticks change only when the parent hands the new selection back.
 */
import type { WorkspaceClass } from '@pages/classroom'
import { Checkbox, EllipsisText } from '@pages/ui-kit'
import styles from './ClassCheckList.module.css'
import { toggleAll, toggleClass } from './tickClasses'

interface ClassCheckListProps {
  data: WorkspaceClass[]
  selected: WorkspaceClass[]
  /** Receives the ticked classes in the order of the list. */
  onChange: (classes: WorkspaceClass[]) => void
  /** A first row ticks all or none. */
  toggleAll?: boolean
}

/**
 * The prop is renamed because the imported function has the same name.
 */
export function ClassCheckList({ data, selected, onChange, toggleAll: withToggleAll }: ClassCheckListProps) {
  // Two of five is partial and shows the count; none or all five show the plain label. `selected`
  // must hold only classes of `data`, or the comparison of lengths goes wrong.
  const isPartial = selected.length > 0 && selected.length < data.length
  const changeAll = () => onChange(toggleAll(data, selected))
  return (
    <div>
      {withToggleAll && (
        <div className={styles.row} onClick={changeAll}>
          <Checkbox checked={selected.length > 0} indeterminate={isPartial} onChange={changeAll} />
          {isPartial ? `已选择（${selected.length}/${data.length})` : '全选'}
        </div>
      )}
      {data.map((clazz) => {
        const toggle = () => onChange(toggleClass(data, selected, clazz))
        return (
          <div key={clazz.classUid} className={styles.row} onClick={toggle}>
            <Checkbox checked={selected.some(({ classUid }) => classUid === clazz.classUid)} onChange={toggle} />
            <EllipsisText ellipsis text={clazz.className} />
          </div>
        )
      })}
    </div>
  )
}
