import { createRoot, type Root } from 'react-dom/client'
import { sdkAssets } from '../../../assets/sdkAssets'
import { focusStage } from '../../../kernel/tool-window/focusStage'
import './questionInsertProgress.css'

/** All overlays of this kind share the place, so that one shows at a time. */
const CONTAINER_ID = 'dictation-download-id'

let open: { container: HTMLElement; root: Root } | undefined

/** Says that questions are being inserted, and keeps the pointer from the page meanwhile. */
export const questionInsertProgress = {
  showDownloadProgress() {
    if (!open) {
      const container = document.getElementById(CONTAINER_ID) ?? document.createElement('div')
      container.id = CONTAINER_ID
      document.body.append(container)
      open = { container, root: createRoot(container) }
    }
    open.root.render(<InsertProgress />)
  },

  closeDownloadProgress() {
    if (!open) return
    const { container, root } = open
    open = undefined
    // After the click that is being handled, and so after React has let go of it.
    setTimeout(() => {
      root.unmount()
      if (!container.isConnected) return
      container.remove()
      focusStage()
    })
  },
}

function InsertProgress() {
  return (
    <div className="question-progress-mask">
      <div className="question-progress" role="status">
        <img src={sdkAssets.orvu_images_common_loading_new} alt="" />
        <div className="question-progress-text">
          正在插入试题...
          <button type="button" aria-label="关闭" onClick={() => questionInsertProgress.closeDownloadProgress()}>
            <img src={sdkAssets.orvu_images_common_ic_close} alt="" />
          </button>
        </div>
      </div>
    </div>
  )
}
