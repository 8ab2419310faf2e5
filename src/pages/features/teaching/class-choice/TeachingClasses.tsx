import { Popover } from 'antd'
import { useEffect, useState } from 'react'
import { groupClassesBySchoolStage } from '@pages/classroom'
import { ClassSearchEmpty, filterClassGroups, goAddClass, miscCacheStore, NoClassEmpty } from '@pages/features/shared'
import { TeachingConfigCacheStore } from '@pages/session'
import { GlobalStore } from '@pages/stores/global'
import { Button, RefreshBtn, TextInput } from '@pages/ui-kit'
import { GroupSelect } from './GroupSelect'
import { ManageClassesHint } from './ManageClassesHint'
import { NoClassInfo } from './NoClassInfo'
import { NotUnitTeacherTip } from './NotUnitTeacherTip'
import { StartTeachingFooter } from './StartTeachingFooter'
import styles from './TeachingClasses.module.css'
import { TeachingClassList } from './TeachingClassList'
import type { PageDataOptions } from './useConfigurationPageData'

interface TeachingClassesProps {
  refreshPageData: (options: PageDataOptions) => Promise<void>
}

/** The teacher's classes and the room to teach them in. */
export function TeachingClasses({ refreshPageData }: TeachingClassesProps) {
  const isUserInBindingShool = GlobalStore(({ userPermissionInfo }) => userPermissionInfo.isUserInBindingShool)
  const { workspaceClasses, groupWorkspaceClasses } = GlobalStore((state) => ({
    workspaceClasses: state.workspaceClasses,
    groupWorkspaceClasses: state.groupWorkspaceClasses,
  }))
  const hasSchoolClasses = miscCacheStore(({ allClasses }) => allClasses.length > 0)
  const selectedClazz = useSelectedClass()
  const [searchKey, setSearchKey] = useState('')

  if (isUserInBindingShool === false) return <NotUnitTeacherTip />
  if (workspaceClasses.length === 0 && !hasSchoolClasses) return <NoClassInfo />

  // The groups aren't stored with the classes, which are there before the cloud has answered.
  const groups = groupWorkspaceClasses.length > 0 ? groupWorkspaceClasses : groupClassesBySchoolStage(workspaceClasses)
  const shown = filterClassGroups(groups, searchKey)
  return (
    <div className={styles.page}>
      <div className={styles.column}>
        <div className={styles.topBar}>
          <GroupSelect />
          <div className={styles.search}>
            <RefreshBtn onClick={() => void refreshPageData({ showToast: true, withClass: true })} />
            <TextInput
              type="search"
              className={styles.searchInput}
              placeholder="输入班级关键词"
              allowClear
              value={searchKey}
              onChange={({ target }) => setSearchKey(target.value)}
            />
          </div>
        </div>
        <ManageBar />
      </div>
      <div className={styles.list}>
        {shown.length > 0 ? (
          <div className={styles.column}>
            <TeachingClassList
              selectedClazz={selectedClazz}
              list={shown}
              withCollapse={!searchKey && shown.length > 1}
            />
          </div>
        ) : searchKey ? (
          <ClassSearchEmpty />
        ) : (
          <NoClassEmpty />
        )}
      </div>
      {shown.length > 0 && <StartTeachingFooter selectedClazz={selectedClazz} />}
    </div>
  )
}

function ManageBar() {
  const isHintShown = GlobalStore(({ workspaceClasses, getUserLeadingTagsWithDevice }) => {
    const hasDefaultOnly = workspaceClasses.length === 1 && workspaceClasses[0].defaultClass
    return hasDefaultOnly && !getUserLeadingTagsWithDevice()?.firstManageTeachingClasses
  })
  return (
    <div className={styles.manageBar}>
      <span className={styles.title}>授课班级</span>
      <Popover open={isHintShown} placement="right" content={<ManageClassesHint />}>
        <Button type="link" className={styles.manage} onClick={goAddClass}>
          管理
        </Button>
      </Popover>
    </div>
  )
}

/** The chosen class as the cloud last described it; none when it is no longer the teacher's. */
function useSelectedClass() {
  const chosen = TeachingConfigCacheStore(({ selectedClazz }) => selectedClazz)
  const workspaceClasses = GlobalStore((state) => state.workspaceClasses)
  const current = chosen && workspaceClasses.find(({ classUid }) => classUid === chosen.classUid)
  useEffect(() => {
    if (current) TeachingConfigCacheStore.get().selectClazz(current)
    // eslint-disable-next-line react-hooks/exhaustive-deps -- the list brings news, the choice doesn't
  }, [workspaceClasses])
  return current
}
