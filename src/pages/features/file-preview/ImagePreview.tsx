import { useState } from 'react'
import { IconToolButton } from '@pages/features/cloud-files'
import type { FilePreviewFileData } from '@pages/files'
import { Empty, ToolIcon } from '@pages/ui-kit'
import { fileAddress } from './fileAddress'
import styles from './ImagePreview.module.css'
import { PreviewDownloadTools } from './PreviewDownloadTools'
import { PreviewLayout } from './PreviewLayout'
import { useImageView } from './useImageView'
import { useNormalSizeForNextFile } from './useNormalSizeForNextFile'

/** A picture to zoom and to drag. */
export function ImagePreview({ file }: { file: FilePreviewFileData }) {
  useNormalSizeForNextFile(file)
  const [lostUrl, setLostUrl] = useState('')
  const { view, isDragged, zoomIn, zoomOut, startDrag } = useImageView()
  const tools = (
    <PreviewDownloadTools source={file.source}>
      <IconToolButton title="缩小" onClick={zoomOut}>
        <ToolIcon name="magnifying-glass-minus" />
      </IconToolButton>
      <IconToolButton title="放大" onClick={zoomIn}>
        <ToolIcon name="magnifying-glass-plus" />
      </IconToolButton>
    </PreviewDownloadTools>
  )
  return (
    <PreviewLayout fileName={file.fileName} tools={tools}>
      {file.url === lostUrl ? (
        <Empty image="fileEmpty" desc="预览失败" />
      ) : (
        <div className={styles.area} onPointerDown={startDrag}>
          <img
            className={isDragged ? undefined : styles.resting}
            style={{ transform: `translate(${view.left}px, ${view.top}px) scale(${view.scale})` }}
            src={fileAddress(file.url)}
            alt={file.fileName}
            draggable={false}
            onError={() => setLostUrl(file.url)}
          />
        </div>
      )}
    </PreviewLayout>
  )
}
