/*
 * Shows a school's classes for picking, as groups by stage or, during a search, as one flat list.
 * The child lists know only the classes they show, so each change is merged here with the choices
 * outside that list before the parent gets the full selection.
 */
import { useState } from 'react'
import type { ClassStageGroup, WorkspaceClass } from '@pages/classroom'
import { ClassSearchEmptySmall } from '@pages/features/shared'
import { ClassCheckList } from './ClassCheckList'
import { ClassGroupSelect } from './ClassGroupSelect'

interface ClassPickerProps {
  groupingClassList: ClassStageGroup[]
  searchKey: string
  /** The classes that fit the search. */
  filterList: WorkspaceClass[]
  selectedClasses: WorkspaceClass[]
  onChange: (classes: WorkspaceClass[]) => void
  emptyDesc?: string
}

/** Picks out of the classes of a school, by school stage or out of what a search has found. */
export function ClassPicker(props: ClassPickerProps) {
  const { groupingClassList, searchKey, filterList, selectedClasses, onChange, emptyDesc } = props
  // Counts only the groups that have classes, since empty ones are filtered out before they get an
  // index. It starts with the first group open and outlasts a search.
  const [expandIndex, setExpandIndex] = useState(0)
  const chosenAmong = (classes: WorkspaceClass[]) => classes.filter(isAmong(selectedClasses))

  if (searchKey && filterList.length === 0) return <ClassSearchEmptySmall emptyDesc={emptyDesc} />
  if (searchKey) {
    const changeMatches = (ticked: WorkspaceClass[]) => {
      // Keeps what is still ticked or isn't among the matches, in its old order, and then adds
      // what is new. With A, B and C chosen and B and D found, ticking D gives A, B, C, D;
      // unticking B instead gives A, C.
      const kept = selectedClasses.filter((clazz) => isAmong(ticked)(clazz) || !isAmong(filterList)(clazz))
      onChange([...kept, ...ticked.filter((clazz) => !isAmong(kept)(clazz))])
    }
    return <ClassCheckList data={filterList} selected={chosenAmong(filterList)} onChange={changeMatches} />
  }
  return (
    <div>
      {groupingClassList
        .filter(({ list }) => list.length > 0)
        .map((group, index) => (
          <ClassGroupSelect
            key={group.groupId}
            data={group}
            index={index}
            expandIndex={expandIndex}
            setExpandIndex={setExpandIndex}
            selected={chosenAmong(group.list)}
            onChange={(ticked) =>
              onChange([...selectedClasses.filter((clazz) => !isAmong(group.list)(clazz)), ...ticked])
            }
          />
        ))}
    </div>
  )
}

/**
 * Compares uids, as the chosen classes and the listed ones can be different objects for the same
 * class.
 */
const isAmong = (classes: WorkspaceClass[]) => (clazz: WorkspaceClass) =>
  classes.some(({ classUid }) => classUid === clazz.classUid)
