import { signInOnWebSites } from '@pages/features/shared/signInOnWebSites'
import type { FilePreviewState } from '@pages/files'
import { FileKind } from '@pages/ui-kit'
import { useCurrentWindow, withWindowProvider } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'
import { VxCloudPreview } from './courseware/VxCloudPreview'
import { DocumentPreview } from './DocumentPreview'
import { ImagePreview } from './ImagePreview'
import { MediaPreview } from './media/MediaPreview'
import { PicturesPreview } from './pictures/PicturesPreview'

signInOnWebSites()

/** One file at a time, in the viewer of its kind, or several pictures. */
function FilePreviewPage() {
  const { extraState: state } = useCurrentWindow<FilePreviewState>()
  switch (state?.type) {
    case FileKind.vxCloud:
      return <VxCloudPreview courseware={state.data} />
    case FileKind.image:
      return <ImagePreview file={state.data} />
    case FileKind.music:
    case FileKind.video:
      return <MediaPreview key={state.type} file={state.data} isAudio={state.type === FileKind.music} />
    case FileKind.doc:
    case FileKind.excel:
    case FileKind.pdf:
    case FileKind.txt:
    case FileKind.ppt:
      return <DocumentPreview file={state.data} />
    case 'pictures':
      return <PicturesPreview key={state.data.pictures.map(({ url }) => url).join()} pictures={state.data.pictures} />
    default:
      return null
  }
}

export default withWindowProvider(WindowKey.filePreview)(FilePreviewPage)
