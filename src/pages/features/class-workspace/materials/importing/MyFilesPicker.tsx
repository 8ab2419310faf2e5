import { useEffect, useState } from 'react'
import { FileTable } from '@pages/features/cloud-files'
import {
  type CloudFileItem,
  fetchFileAndDirInfo,
  formatFileSize,
  RootDirType,
  selectionLabel,
  toCloudFileItems,
} from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { Empty, FileNameLabel, Spin } from '@pages/ui-kit'
import styles from './MyFilesPicker.module.css'

interface MyFilesPickerProps {
  onChange: (selected: CloudFileItem[]) => void
}

/** The uppermost level of the teacher's own files, to tick. */
export const MyFilesPicker = (props: MyFilesPickerProps) => (
  <div className={styles.picker}>
    <MyFiles {...props} />
  </div>
)

function MyFiles({ onChange }: MyFilesPickerProps) {
  const { items, isLoading } = useMyFiles()
  const [selectNum, setSelectNum] = useState(0)
  if (isLoading) return <Spin />
  if (items.length === 0) return <Empty image="fileEmpty" size="small" desc="暂无数据" />
  return (
    <FileTable<CloudFileItem>
      dataSource={items}
      rowSelection={{
        onChange(_, selected) {
          setSelectNum(selected.length)
          onChange(selected)
        },
      }}
      columns={[
        {
          title: selectionLabel(selectNum, items.length, '文件名'),
          key: 'name',
          render: (_, { name, ext }) => <FileNameLabel name={name} extIcon={ext} />,
        },
        { key: 'fileSize', width: 110, render: (_, { fileSize }) => (fileSize ? formatFileSize(fileSize) : '--') },
      ]}
    />
  )
}

function useMyFiles() {
  const storageUid = GlobalStore((state) => state.storageUid)
  const [items, setItems] = useState<CloudFileItem[]>()
  useEffect(() => {
    const { dirUid } = GlobalStore.get().findRootDir(RootDirType.myfile)!
    fetchFileAndDirInfo({ dirUid, rootDirUid: dirUid, storageUid }).then(
      (records) => setItems(toCloudFileItems(records)),
      // The client has told the teacher.
      () => setItems((shown = []) => shown),
    )
  }, [storageUid])
  return { items: items ?? [], isLoading: !items }
}
