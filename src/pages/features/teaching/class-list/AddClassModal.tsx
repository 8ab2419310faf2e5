/*
 * Lets the teacher tick the classes to teach, out of all classes of the school, and confirms what
 * would be lost. The school's classes come from one store and those already taught from another;
 * the ticked ones are local state that starts with the taught ones. The picker changes that state,
 * and confirming compares it with the store before it is handed to `onConfirm`. Search text,
 * saving state and load result decide which body and footer are shown.
 */
import { differenceBy, unionBy } from 'lodash-es'
import { useCallback, useEffect, useRef, useState, type ReactNode, type RefObject } from 'react'
import { isCovered } from '@shared/isForArea'
import type { WorkspaceClass } from '@pages/classroom'
import { askTeacher, filterClassGroups, LoadErrorEmpty, miscCacheStore } from '@pages/features/shared'
import { GlobalStore } from '@pages/stores/global'
import { Button, Modal, Spin, TextInput } from '@pages/ui-kit'
import { NoClassInfo } from '../class-choice/NoClassInfo'
import styles from './AddClassModal.module.css'
import { ClassPicker } from './ClassPicker'

interface AddClassModalProps {
  open: boolean
  /** What it returns is waited for: nobody would save what is ticked meanwhile. */
  onConfirm: (classes: WorkspaceClass[]) => unknown
  /**
   * Called by the cancel button, the close button and Escape.
   */
  onCancel: () => void
  cancelText?: string
  okText?: string
  title?: ReactNode
}

export function AddClassModal(props: AddClassModalProps) {
  const { open, onConfirm, onCancel, cancelText = '取 消', okText = '确 定', title = '添加班级' } = props
  const { isLoading, hasFailed, load } = useSchoolClasses()
  const groupingClassList = miscCacheStore((state) => state.groupingClassList)
  const hasClasses = groupingClassList.some(({ list }) => list.length > 0)
  const taught = GlobalStore((state) => state.workspaceClasses)
  const [known, setKnown] = useState(taught)
  const [chosen, setChosen] = useState(taught.filter(isReal))
  // Runs while rendering, so that no frame shows the old choice. With 一班 known, 一班 and 二班 ticked,
  // and 一班 and 三班 now taught, 三班 is added and all three are chosen. A class that is no longer
  // taught leaves the choice, and other ticks stay.
  if (known !== taught) {
    setKnown(taught)
    // Classes of which the dialog learns late would be deleted, as those are that were unticked.
    const added = differenceBy(taught.filter(isReal), known, 'classUid')
    const removed = differenceBy(known, taught, 'classUid')
    setChosen(unionBy(differenceBy(chosen, removed, 'classUid'), added, 'classUid'))
  }
  const [searchKey, setSearchKey] = useState('')
  // Matches are joined into one list, because the picker shows them without school stages.
  const filterList = searchKey ? filterClassGroups(groupingClassList, searchKey).flatMap(({ list }) => list) : []

  const [isConfirming, setConfirming] = useState(false)
  function confirm() {
    // Covers the question as well as the saving: the body is inert and the button disabled. It
    // ends after a refusal or a failure too, so the teacher can go on ticking.
    setConfirming(true)
    void confirmChoice(chosen, onConfirm).finally(() => setConfirming(false))
  }

  const body = useRef<HTMLDivElement>(null)
  useEscape(body, onCancel)

  const search = hasClasses && (
    <TextInput
      type="search"
      className={styles.search}
      placeholder="搜索班级"
      allowClear
      value={searchKey}
      onChange={({ target }) => setSearchKey(target.value)}
    />
  )
  return (
    <Modal
      open={open}
      width={548}
      title={
        <div className={styles.title}>
          {title}
          {search}
        </div>
      }
      titleClassName={styles.titleRow}
      closable={!isLoading && !hasClasses}
      onClose={onCancel}
    >
      <div ref={body} className={styles.body} {...(isConfirming && { inert: '' })}>
        {isLoading ? (
          <Spin />
        ) : hasClasses ? (
          <ClassPicker
            groupingClassList={groupingClassList}
            searchKey={searchKey}
            filterList={filterList}
            selectedClasses={chosen}
            onChange={setChosen}
          />
        ) : hasFailed ? (
          <LoadErrorEmpty onClick={load} />
        ) : (
          <NoClassInfo />
        )}
      </div>
      {!isLoading && hasClasses && (!searchKey || filterList.length > 0) && (
        <footer className={styles.footer}>
          <Button onClick={onCancel}>{cancelText}</Button>
          <Button type="primary" disabled={chosen.length === 0 || isConfirming} onClick={confirm}>
            {okText}
          </Button>
        </footer>
      )}
    </Modal>
  )
}

/** The default class stands in until the teacher has real ones. */
const isReal = ({ defaultClass }: WorkspaceClass) => !defaultClass

/** What is lost by the choice is said first. */
async function confirmChoice(chosen: WorkspaceClass[], onConfirm: AddClassModalProps['onConfirm']) {
  // Read when confirming, so the comparison uses the classes that the store holds now.
  const { workspaceClasses, clearFirstManageTeachingClassesTag } = GlobalStore.get()
  const buttons = { okText: '确 认', cancelText: '取 消' }
  // Holds once a default class is among them. An empty list passes `every`, and as nothing can be
  // removed from it either, the first classes are then confirmed without a question.
  if (!workspaceClasses.every(isReal)) {
    const content = '添加班级后，【虚拟班级】的数据将会被删除'
    if (!(await askTeacher({ title: '确认添加班级？', content, ...buttons }))) return
    clearFirstManageTeachingClassesTag()
    return onConfirm(chosen)
  }
  // With 一班 and 二班 taught and only 三班 ticked, the question names 一班、二班. Classes that are merely
  // added need no question.
  const kept = new Set(chosen.map(({ classUid }) => classUid))
  const removed = workspaceClasses.filter(({ classUid }) => !kept.has(classUid))
  if (removed.length > 0) {
    const names = removed.map(({ className }) => className).join('、')
    const content = `以下已添加的班级，取消勾选后将被删除，且对应【作业空间】的文件也会删除，无法恢复${names}`
    if (!(await askTeacher({ title: '确认变更班级信息？', content, ...buttons }))) return
  }
  return onConfirm(chosen)
}

/** Has no close button once there are classes. A question above the dialog keeps it open. */
function useEscape(body: RefObject<Element | null>, leave: () => void) {
  useEffect(() => {
    const listen = ({ key, isComposing }: KeyboardEvent) => {
      // An input method ends a word by it.
      if (key === 'Escape' && !isComposing && body.current && !isCovered(body.current)) leave()
    }
    window.addEventListener('keydown', listen)
    return () => window.removeEventListener('keydown', listen)
  }, [body, leave])
}

function useSchoolClasses() {
  // Undefined until the first answer, then whether loading worked. A reload doesn't set it back,
  // so the error stays on view until the new answer comes.
  const [isLoaded, setLoaded] = useState<boolean>()
  // The `void` matters: the function is also used as an effect, and React would take a returned
  // promise for a cleanup.
  const load = useCallback(() => void miscCacheStore.get().fetchGroupingClassList().then(setLoaded), [])
  useEffect(load, [load])
  return { isLoading: isLoaded === undefined, hasFailed: isLoaded === false, load }
}
