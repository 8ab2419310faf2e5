/*
 * Lays out the preview of an audio or video file and loads the player's code only when it is first
 * rendered; until then the page area stays empty, as Suspense has no fallback.
 */
import { lazy, Suspense } from 'react'
import type { FilePreviewFileData } from '@pages/files'
import { fileAddress } from '../fileAddress'
import { PreviewDownloadTools } from '../PreviewDownloadTools'
import { PreviewLayout } from '../PreviewLayout'

// Other kinds of files needn't wait for the player.
const MediaPlayerView = lazy(() => import('./MediaPlayerView'))

/**
 * Without `file.source` there are no download tools.
 */
export const MediaPreview = ({ file, isAudio }: { file: FilePreviewFileData; isAudio: boolean }) => (
  <PreviewLayout fileName={file.fileName} tools={file.source && <PreviewDownloadTools source={file.source} />}>
    <Suspense>
      <MediaPlayerView url={fileAddress(file.url)} isAudio={isAudio} />
    </Suspense>
  </PreviewLayout>
)
