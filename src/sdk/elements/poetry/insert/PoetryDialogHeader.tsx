/*
 * Gives the dialog its title, icon and close button, and in edit mode a way to send feedback.
 */
import { sdkAssets } from '../../../assets/sdkAssets'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { DialogHeader } from '../../../ui/DialogHeader'
import { giveFeedback } from '../../../ui/tool-window/openIframeModal'

const feedback = { origin: '古诗词', customTitle: '【古诗词】反馈', placeholder: '【古诗词】反馈：' }

export function PoetryDialogHeader({ onClose }: { onClose(): void }) {
  // Outside edit mode the header gets no feedback handler at all.
  const isEditMode = useService(IConfigService).isEditMode()
  return (
    <DialogHeader
      title="古诗词"
      icon={sdkAssets.orvu_images_poetry_ic_poetry_blue}
      onFeedback={isEditMode ? () => giveFeedback(feedback) : undefined}
      onClose={onClose}
    />
  )
}
