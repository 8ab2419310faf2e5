import { sdkAssets } from '../../../assets/sdkAssets'
import { sdkIcons } from '../../../icons/sdkIcons'
import { CrossIcon } from '../../../kernel/components/icons'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { giveFeedback } from '../../../kernel/tool-window/openIframeModal'

const feedbackSource = { origin: '古诗词', customTitle: '【古诗词】反馈', placeholder: '【古诗词】反馈：' }

export function PoetryDialogHeader({ onClose }: { onClose(): void }) {
  const isEditMode = useService(IConfigService).isEditMode()
  const { feedback: FeedbackIcon } = sdkIcons.dictation
  return (
    <header className="title-bar">
      <img src={sdkAssets.orvu_images_poetry_ic_poetry_blue} alt="" />
      <h2>古诗词</h2>
      {isEditMode && (
        <button type="button" aria-label="反馈" onClick={() => giveFeedback(feedbackSource)}>
          <FeedbackIcon width={16} height={16} />
        </button>
      )}
      <button type="button" aria-label="关闭" onClick={onClose}>
        <CrossIcon width={20} height={20} />
      </button>
    </header>
  )
}
