import { Tree, type TreeDataNode } from 'antd'
import { useCallback, useEffect, useState } from 'react'
import { type CloudFileItem, getMyFileRootBreadcrumb, getSubDirs } from '@pages/files'
import { FileKind, FileNameLabel, Spin } from '@pages/ui-kit'
import styles from './MoveTargetTree.module.css'

interface MoveTargetTreeProps {
  /** Items that can't be moved into themselves. */
  disabledSelected: CloudFileItem[]
  /** Undefined once the choice is taken back. */
  onChange: (dirUid?: string) => void
}

const heightPx = 280

const folderNode = (key: string, name: string, isLeaf = false): TreeDataNode => ({
  key,
  title: <FileNameLabel name={name} extIcon={FileKind.folder} />,
  isLeaf,
})

/** The teacher's folders. What is in one is asked for when it opens. */
export function MoveTargetTree({ disabledSelected, onChange }: MoveTargetTreeProps) {
  const [root] = getMyFileRootBreadcrumb()
  const { inFolder, load } = useFolders(disabledSelected)
  const [isReady, setReady] = useState(false)
  useEffect(() => void load(root.key).then(() => setReady(true)), [load, root.key])
  if (!isReady) {
    return (
      <div className={styles.loading}>
        <Spin />
      </div>
    )
  }

  const withContent = (node: TreeDataNode): TreeDataNode => ({
    ...node,
    children: inFolder[String(node.key)]?.map(withContent),
  })
  const firstFolders = inFolder[root.key] ?? []
  return (
    <Tree
      blockNode
      className={styles.tree}
      height={heightPx}
      treeData={[withContent(folderNode(root.key, root.label))]}
      defaultExpandedKeys={[root.key, ...firstFolders.map(({ key }) => key)]}
      loadData={({ key, children }) => (children ? Promise.resolve() : load(String(key)))}
      onSelect={([dirUid]) => onChange(dirUid as string | undefined)}
    />
  )
}

function useFolders(moved: CloudFileItem[]) {
  const [inFolder, setInFolder] = useState<Record<string, TreeDataNode[]>>({})
  const load = useCallback(
    async (dirUid: string) => {
      try {
        const found = await getSubDirs(dirUid)
        const folders = found.filter((folder) => !moved.some(({ uid }) => uid === folder.dirUid))
        const nodes = folders.map((folder) => folderNode(folder.dirUid, folder.dirName, folder.dirCount === 0))
        setInFolder((known) => ({ ...known, [dirUid]: nodes }))
      } catch {
        // The client has told the teacher; the folder itself can be chosen all the same.
      }
    },
    [moved],
  )
  return { inFolder, load }
}
