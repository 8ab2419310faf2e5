import type { ClassStageGroup, WorkspaceClass } from '@pages/classroom'
import { TeachingConfigCacheStore } from '@pages/session'
import { CollapseGroup } from './CollapseGroup'
import { ClassItem } from './ClassItem'
import styles from './TeachingClassList.module.css'

interface TeachingClassListProps {
  selectedClazz?: WorkspaceClass
  list: ClassStageGroup[]
  withCollapse: boolean
}

const chooseClass = (selectedClazz?: WorkspaceClass) => TeachingConfigCacheStore.set({ selectedClazz })

export function TeachingClassList({ selectedClazz, list, withCollapse }: TeachingClassListProps) {
  const drawTiles = (classes: WorkspaceClass[]) => (
    <div className={styles.tiles}>
      {classes.map((item) => (
        <ClassItem
          key={item.classUid}
          item={item}
          checked={item.classUid === selectedClazz?.classUid}
          onClick={chooseClass}
        />
      ))}
    </div>
  )
  const hasDefaultOnly = list.length === 1 && list[0].list.some(({ defaultClass }) => defaultClass)
  if (!withCollapse || hasDefaultOnly) return drawTiles(list.flatMap((group) => group.list))

  return list.map((group, index) => (
    <CollapseGroup
      key={group.groupId}
      title={`${group.groupName}（${group.num}）`}
      iconDirection="left"
      defaultCollapse={index > 0}
    >
      {drawTiles(group.list)}
    </CollapseGroup>
  ))
}
