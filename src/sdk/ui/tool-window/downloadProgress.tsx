import { sdkAssets } from '../../assets/sdkAssets'
import { CrossIcon } from '../icons'
import { PageDialog } from './PageDialog'
import './downloadProgress.css'

const dialog = new PageDialog('dictation-download-id')

const STAYS_MS = 200
let closing: ReturnType<typeof setTimeout> | undefined

/** Says what is being fetched, and keeps the pointer from the page meanwhile. Closing it is how users cancel. */
export const downloadProgress = {
  isOpen: () => dialog.isOpen,
  show(text: string) {
    clearTimeout(closing)
    dialog.show(<DownloadProgress text={text} />)
  },
  close: dialog.close,
  /** What takes no time can still be read. The next download stays open. */
  closeSoon() {
    closing = setTimeout(dialog.close, STAYS_MS)
  },
}

function DownloadProgress({ text }: { text: string }) {
  return (
    <div className="download-progress-mask">
      <div className="download-progress" role="status">
        <img src={sdkAssets.orvu_images_common_loading_new} alt="" />
        <div className="download-progress-text">
          {text}
          <button type="button" className="download-progress-cancel" aria-label="关闭" onClick={dialog.close}>
            <CrossIcon width={12} height={12} />
          </button>
        </div>
      </div>
    </div>
  )
}
