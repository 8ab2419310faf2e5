/*
 * Lets the teacher tick which of their classes get files, or offers to add a class when there are
 * none. The ticks are kept here, and each change goes to the parent as uids.
 */
import { useState } from 'react'
import type { WorkspaceClass } from '@pages/classroom'
import { goAddClass } from '@pages/features/shared'
import type { ShareScopeOption } from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { Button, Empty, EmptyImage } from '@pages/ui-kit'
import { ClassCheckList } from './ClassCheckList'

interface ShareClassSelectProps {
  defaultShareData: ShareScopeOption
  /** Ticked at first. */
  defaultClassUids?: string[]
  onChange: (scope: ShareScopeOption, classUids: string[]) => void
}

/** The classes that get files. */
export function ShareClassSelect({ defaultShareData, defaultClassUids = [], onChange }: ShareClassSelectProps) {
  const classes = GlobalStore((state) => state.workspaceClasses)
  // Worked out once, when mounted. Uids that fit no class are left out, and the parent hears
  // nothing until the first change.
  const [chosen, setChosen] = useState<WorkspaceClass[]>(() =>
    classes.filter(({ classUid }) => defaultClassUids.includes(classUid)),
  )
  if (classes.length === 0) {
    return (
      <Empty image={EmptyImage.classEmpty} size="small" desc="暂无班级，需要添加班级后才可指定">
        <Button type="primary" onClick={goAddClass}>
          添加班级
        </Button>
      </Empty>
    )
  }
  // The scope goes back as it came, next to the uids; with nothing ticked the list is empty.
  function choose(next: WorkspaceClass[]) {
    setChosen(next)
    onChange(
      defaultShareData,
      next.map(({ classUid }) => classUid),
    )
  }
  return <ClassCheckList data={classes} selected={chosen} onChange={choose} toggleAll />
}
