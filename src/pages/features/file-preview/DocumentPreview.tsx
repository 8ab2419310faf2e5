import type { FilePreviewFileData } from '@pages/files'
import styles from './DocumentPreview.module.css'
import { PreviewDownloadTools } from './PreviewDownloadTools'
import { PreviewLayout } from './PreviewLayout'
import { useNormalSizeForNextFile } from './useNormalSizeForNextFile'

/** The web page that the cloud has made of a document. */
export function DocumentPreview({ file }: { file: FilePreviewFileData }) {
  useNormalSizeForNextFile(file)
  return (
    <PreviewLayout fileName={file.fileName} tools={file.source && <PreviewDownloadTools source={file.source} />}>
      <iframe className={styles.document} src={file.url} aria-label={file.fileName} />
    </PreviewLayout>
  )
}
