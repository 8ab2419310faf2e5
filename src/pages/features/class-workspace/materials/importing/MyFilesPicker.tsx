import { useEffect, useState } from 'react'
import {
  type CloudFileItem,
  fetchFileAndDirInfo,
  formatFileSize,
  RootDirType,
  selectionLabel,
  toCloudFileItems,
} from '@pages/features/cloud-files'
import { GlobalStore } from '@pages/stores/global'
import { DataTable, Empty, FileNameLabel, fileTableStyles, Spin } from '@pages/ui-kit'
import styles from './MyFilesPicker.module.css'

const heightPx = 310

/** The uppermost level of the teacher's own files, to tick. */
export function MyFilesPicker({ onChange }: { onChange: (selected: CloudFileItem[]) => void }) {
  const { items, isLoading } = useMyFiles()
  const [selectNum, setSelectNum] = useState(0)
  return (
    <div className={styles.picker}>
      {isLoading ? (
        <Spin />
      ) : (
        <DataTable<CloudFileItem>
          className={fileTableStyles.fileTable}
          dataSource={items}
          rowKey="uid"
          rowSelection={{
            onChange(_, selected) {
              setSelectNum(selected.length)
              onChange(selected)
            },
          }}
          pagination={false}
          scroll={{ y: heightPx }}
          locale={{ emptyText: <Empty image="fileEmpty" size="small" desc="暂无数据" /> }}
          columns={[
            {
              title: selectionLabel(selectNum, items.length, '文件名'),
              key: 'name',
              render: (_, { name, ext }) => <FileNameLabel name={name} extIcon={ext} />,
            },
            { key: 'fileSize', width: 110, render: (_, { fileSize }) => (fileSize ? formatFileSize(fileSize) : '--') },
          ]}
        />
      )}
    </div>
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
