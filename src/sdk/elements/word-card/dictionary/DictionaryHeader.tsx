import { sdkAssets } from '../../../assets/sdkAssets'
import { sdkIcons } from '../../../icons/sdkIcons'
import { CrossIcon } from '../../../kernel/components/icons'
import { giveFeedback } from '../../../kernel/tool-window/openIframeModal'

interface DictionaryHeaderProps {
  title: string
  hasIcon: boolean
  onClose(): void
}

const feedbackSource = { origin: '英汉字典', customTitle: '【英汉字典】反馈', placeholder: '【英汉字典】反馈：' }

export function DictionaryHeader({ title, hasIcon, onClose }: DictionaryHeaderProps) {
  const { feedback: FeedbackIcon } = sdkIcons.dictation
  return (
    <header>
      {hasIcon && <img src={sdkAssets['orvu_images_word-card_icon_word-card-dialog-icon']} alt="" />}
      <h2>{title}</h2>
      <button type="button" aria-label="反馈" onClick={() => giveFeedback(feedbackSource)}>
        <FeedbackIcon width={16} height={16} />
      </button>
      <button type="button" aria-label="关闭" onClick={onClose}>
        <CrossIcon width={20} height={20} />
      </button>
    </header>
  )
}
