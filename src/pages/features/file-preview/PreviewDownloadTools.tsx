import type { ReactNode } from 'react'
import { createFileDownloader, IconToolButton } from '@pages/features/cloud-files'
import type { CloudFileItem } from '@pages/files'
import { showToast, ToolIcon } from '@pages/ui-kit'
import styles from './PreviewDownloadTools.module.css'

const { downloadFile } = createFileDownloader()

interface PreviewDownloadToolsProps {
  /** What the cloud keeps of the file; null for a file of this machine. */
  source: CloudFileItem | null
  /** The viewer's own tools. */
  children?: ReactNode
}

export function PreviewDownloadTools({ source, children }: PreviewDownloadToolsProps) {
  return (
    // A double click on the bar around it maximises the window.
    <div className={styles.tools} onDoubleClick={(event) => event.stopPropagation()}>
      {children}
      {source && (
        <IconToolButton title="下载" onClick={async () => showToast(await downloadFile(source))}>
          <ToolIcon name="download-simple" />
        </IconToolButton>
      )}
    </div>
  )
}
