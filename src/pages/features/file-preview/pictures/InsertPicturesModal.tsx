/*
 * Lets the teacher browse or search the courseware, pick one file and insert the pictures into it.
 * The modal owns the choice and the insertion; CoursewareList owns the open folder and the search
 * text and reports a choice upwards. useCourseware turns folder and search text into rows, and
 * loads again when either changes or a retry is asked for.
 */
import { useEffect, useState } from 'react'
import { DialogButtons, FileSearchField } from '@pages/features/cloud-files'
import { LoadErrorEmpty, useIsOpen } from '@pages/features/shared'
import {
  type CloudFileItem,
  coursewareOf,
  coursewareSaved,
  FileItemType,
  listVxFiles,
  toCloudFileItems,
} from '@pages/files'
import { BackIcon, Button, Empty, FileNameLabel, joinClasses, Modal, showMessage, Spin } from '@pages/ui-kit'
import type { PictureToInsert } from '@shared/playerMessages'
import { insertPictures } from './insertPictures'
import styles from './InsertPicturesModal.module.css'

interface InsertPicturesModalProps {
  pictures: PictureToInsert[]
  onClose: () => void
}

/** Asks which courseware takes the pictures. */
export function InsertPicturesModal({ pictures, onClose }: InsertPicturesModalProps) {
  const [chosen, setChosen] = useState<CloudFileItem>()
  const [isInserting, setInserting] = useState(false)
  const isOpen = useIsOpen()

  async function insert() {
    // `chosen` is set here, since the OK button stays disabled until a file is picked.
    const { vxFileName, vxFileUid } = coursewareOf(chosen!.fileInfoResp!)
    setInserting(true)
    try {
      const page = await insertPictures(vxFileUid, pictures)
      // Told before anything about the dialog, so lists of courseware refresh even when the
      // teacher has closed it meanwhile.
      coursewareSaved.tell()
      showMessage({ type: 'success', msg: `已插入《${vxFileName}》第 ${page} 页` })
      // The insertion can outlast the dialog; one that is already closed must not call `onClose`
      // again.
      if (isOpen()) onClose()
    } catch (error) {
      showMessage({ type: 'error', msg: `没有插入：${(error as Error).message}` })
      // Only a failure brings the button text back, for another try with the same choice; success
      // closes the dialog.
      setInserting(false)
    }
  }

  return (
    <Modal open title={`将 ${pictures.length} 张图片插入课件`} width={480} hasChanges={false} onClose={onClose}>
      <DialogButtons okText={isInserting ? '正在插入' : '插 入'} onOk={insert} disabled={!chosen} onCancel={onClose}>
        <CoursewareList chosen={chosen} onChoose={setChosen} />
      </DialogButtons>
    </Modal>
  )
}

interface CoursewareListProps {
  chosen?: CloudFileItem
  onChoose: (courseware: CloudFileItem | undefined) => void
}

function CoursewareList({ chosen, onChoose }: CoursewareListProps) {
  /** The folders that were opened, one in the other. */
  const [way, setWay] = useState<string[]>([])
  const [searchKey, setSearchKey] = useState('')
  // The last folder on the way is the one listed; with none opened it is the top level.
  const { rows, load } = useCourseware(way.at(-1) ?? '', searchKey)

  function open(item: CloudFileItem) {
    if (item.type === FileItemType.file) return onChoose(item)
    // A folder isn't a target, and a file chosen before would be out of sight in it, so the choice
    // is dropped.
    onChoose(undefined)
    setWay([...way, item.uid])
  }
  function search(key: string) {
    // A search starts from the top level again, not from the folder that was open.
    setWay([])
    setSearchKey(key)
  }
  return (
    <>
      <div className={styles.tools}>
        {way.length > 0 && (
          <Button type="text" title="返回上一级" onClick={() => setWay(way.slice(0, -1))}>
            <BackIcon />
          </Button>
        )}
        <FileSearchField placeholder="搜索我的课件" searchKey={searchKey} onSearch={search} />
      </div>
      <div className={styles.list}>
        {!rows && <Spin />}
        {rows?.length === 0 && <Empty image="fileEmpty" desc="没有课件" />}
        {rows === 'failed' && <LoadErrorEmpty onClick={load} />}
        {(rows === 'failed' ? [] : rows)?.map((item) => (
          <button
            key={item.uid}
            type="button"
            className={joinClasses(styles.row, item.uid === chosen?.uid && styles.chosen)}
            aria-pressed={item.uid === chosen?.uid}
            onClick={() => open(item)}
          >
            <FileNameLabel name={item.name} extIcon={item.ext} searchText={searchKey} />
          </button>
        ))}
      </div>
    </>
  )
}

function useCourseware(parentId: string, searchKey: string) {
  // Undefined until the first answer, which shows the spinner; later loads keep the old rows until
  // the new ones arrive. The text 'failed' has length 6, so it doesn't pass for an empty list.
  const [rows, setRows] = useState<CloudFileItem[] | 'failed'>()
  // Its value means nothing; a change makes the effect run again for the same folder and search
  // text.
  const [tries, setTries] = useState(0)
  useEffect(() => {
    let isCurrent = true
    listVxFiles({ parentId, searchKey: searchKey || undefined }).then(
      ({ content = [] }) => isCurrent && setRows(toCloudFileItems(content)),
      () => isCurrent && setRows('failed'),
    )
    // A slow answer for a folder already left must not replace the rows of the current one.
    return () => void (isCurrent = false)
  }, [parentId, searchKey, tries])
  return { rows, load: () => setTries(tries + 1) }
}
