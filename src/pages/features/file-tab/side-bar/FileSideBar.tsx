/*
 * Draws the side bar of the file tab: an entry for the teacher's own files and a group with an
 * entry for each workspace class. Classes and the taught class come from GlobalStore, so the order
 * and the tools follow when either changes. The small tool buttons sit inside clickable entries
 * and keep their clicks to themselves.
 */
import { Tooltip } from 'antd'
import { type MouseEvent, type ReactElement } from 'react'
import type { WorkspaceClass } from '@pages/classroom'
import { fileTabPaths } from '@pages/features/shared'
import { useClassListEdit } from '@pages/features/teaching'
import { GlobalStore } from '@pages/stores/global'
import { Button, EllipsisText, joinClasses, ToolIcon } from '@pages/ui-kit'
import { FileMenuItem } from './FileMenuItem'
import styles from './FileSideBar.module.css'
import { FileSubMenu } from './FileSubMenu'

/** The class that is taught comes first. */
function orderClasses(classes: WorkspaceClass[], taughtUid?: string) {
  // An undefined or unlisted taughtUid gives an empty array here, and the order stays as it was.
  // With A, B and C of which C is taught, the result is C, A, B: the rest keep their order among
  // themselves.
  const taught = classes.filter(({ classUid }) => classUid === taughtUid)
  return [...taught, ...classes.filter(({ classUid }) => classUid !== taughtUid)]
}

export function FileSideBar() {
  const { classes, taughtUid, editClasses } = GlobalStore((state) => ({
    classes: state.workspaceClasses,
    taughtUid: state.inClassInfo?.classInfo.classUid,
    editClasses: state.toggleWorkspaceClassesEditModalVisible,
  }))
  return (
    <nav className={styles.bar}>
      <FileMenuItem url={fileTabPaths.file} isFirst icon={<ToolIcon name="folder-user" />}>
        我的文件
      </FileMenuItem>
      <FileSubMenu
        title="作业空间"
        icon={<ToolIcon name="briefcase" />}
        tool={
          <MenuTool title="添加班级" onClick={() => editClasses(true)}>
            <ToolIcon name="plus" />
          </MenuTool>
        }
      >
        {orderClasses(classes, taughtUid).map((clazz) => (
          <ClassMenuItem key={clazz.classUid} clazz={clazz} isTaught={clazz.classUid === taughtUid} />
        ))}
      </FileSubMenu>
    </nav>
  )
}

/**
 * The delete tool is withheld from the class being taught and from a default class. In both cases
 * the tool is false or otherwise draws nothing, and the entry still opens its page.
 */
function ClassMenuItem({ clazz, isTaught }: { clazz: WorkspaceClass; isTaught: boolean }) {
  const { deleteClass } = useClassListEdit()
  const { classUid, className, defaultClass } = clazz
  return (
    <FileMenuItem
      url={`${fileTabPaths.classWorkspace}/${classUid}`}
      tool={
        !isTaught &&
        !defaultClass && (
          <MenuTool title="删除班级" onClick={() => void deleteClass(classUid)}>
            <ToolIcon name="trash" />
          </MenuTool>
        )
      }
    >
      <span className={joinClasses(styles.tag, isTaught && styles.taught)} title={isTaught ? '授课中' : undefined} />
      <EllipsisText ellipsis text={className} />
    </FileMenuItem>
  )
}

/** Stands in an entry, which its click doesn't reach. */
function MenuTool({ title, onClick, children }: { title: string; onClick: () => void; children: ReactElement }) {
  function use(event: MouseEvent) {
    // Without this the click would bubble on: deleting a class would also open its page, and
    // adding one would also fold the group. Enter on the button is covered too, since the browser
    // turns it into a click, and FileMenuItem ignores key presses that come from inside it.
    event.stopPropagation()
    onClick()
  }
  return (
    <Tooltip title={title} placement="right" arrow={false} mouseEnterDelay={1}>
      <Button type="text" size="small" aria-label={title} className={styles.tool} onClick={use}>
        {children}
      </Button>
    </Tooltip>
  )
}
