/*
 * Draws the header of the dictionary dialog and sends its feedback button to the feedback form
 * with texts that name the dictionary.
 */
import { sdkAssets } from '../../../assets/sdkAssets'
import { DialogHeader } from '../../../ui/DialogHeader'
import { giveFeedback } from '../../../ui/tool-window/openIframeModal'

interface DictionaryHeaderProps {
  title: string
  hasIcon: boolean
  onClose(): void
}

const feedback = { origin: '英汉字典', customTitle: '【英汉字典】反馈', placeholder: '【英汉字典】反馈：' }

export function DictionaryHeader({ title, hasIcon, onClose }: DictionaryHeaderProps) {
  // Without an icon the header gets undefined and not an empty source.
  const icon = hasIcon ? sdkAssets['orvu_images_word-card_icon_word-card-dialog-icon'] : undefined
  return <DialogHeader title={title} icon={icon} onFeedback={() => giveFeedback(feedback)} onClose={onClose} />
}
