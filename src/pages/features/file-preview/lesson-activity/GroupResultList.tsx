import { useMemo } from 'react'
import { CrossTeachingStore } from '@pages/stores/cross-teaching'
import { Empty } from '@pages/ui-kit'
import { GroupResultCard } from './GroupResultCard'
import styles from './GroupResultList.module.css'
import { type LessonActivityResult, rankGroups } from './lessonResults'

export function GroupResultList({ results }: { results: LessonActivityResult[] }) {
  const groups = useMemo(() => rankGroups(results, CrossTeachingStore.get().deviceItems), [results])
  if (groups.length === 0) return <Empty image="empty" size="small" desc="暂无分组数据" style={{ marginTop: 28 }} />
  return (
    <div className={styles.groups}>
      {groups.map((stats, index) => (
        <GroupResultCard key={stats.group.groupUid} place={index + 1} stats={stats} />
      ))}
    </div>
  )
}
