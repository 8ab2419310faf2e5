/*
 * Shows one school stage as a collapsible group, with the number of ticked classes in its title.
 * Both the selection and the open group belong to the parent: a click only reports the next
 * selection of this stage or the index to open.
 */
import type { ClassStageGroup, WorkspaceClass } from '@pages/classroom'
import { Checkbox, EllipsisText } from '@pages/ui-kit'
import { CollapseGroup } from '../class-choice/CollapseGroup'
import styles from './ClassGroupSelect.module.css'
import { toggleAll, toggleClass } from './tickClasses'

interface ClassGroupSelectProps {
  data: ClassStageGroup
  index: number
  /** The one group that is open. */
  expandIndex: number
  setExpandIndex: (index: number) => void
  /**
   * Just the ticked classes of this stage. Others would raise the count and could hide the partial
   * mark.
   */
  selected: WorkspaceClass[]
  onChange: (classes: WorkspaceClass[]) => void
}

/** The classes of one school stage with a tick for each and one for all. */
export function ClassGroupSelect(props: ClassGroupSelectProps) {
  const { data, index, expandIndex, setExpandIndex, selected, onChange } = props
  const { list, groupName, num } = data
  const count = selected.length
  const title = (
    <div className={styles.title}>
      <Checkbox
        checked={count > 0}
        indeterminate={count > 0 && count < list.length}
        onChange={() => onChange(toggleAll(list, selected))}
      />
      {groupName}（{num}）{count > 0 && <span className={styles.count}>已选中 {count} 个</span>}
    </div>
  )
  return (
    <CollapseGroup
      title={title}
      collapse={expandIndex !== index}
      onChange={(collapse) => setExpandIndex(collapse ? -1 : index)}
    >
      <div className={styles.classes}>
        {list.map((clazz) => {
          const toggle = () => onChange(toggleClass(list, selected, clazz))
          return (
            <div key={clazz.classUid} className={styles.clazz} onClick={toggle}>
              <Checkbox checked={selected.some(({ classUid }) => classUid === clazz.classUid)} onChange={toggle} />
              <EllipsisText ellipsis text={clazz.className} />
            </div>
          )
        })}
      </div>
    </CollapseGroup>
  )
}
