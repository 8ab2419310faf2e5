/*
 * Shows the button for the environment check and, while the store has it visible, the dialog. The
 * detection hook is mounted with the button, so it doesn't depend on the dialog being open.
 */
import { Button, ToolIcon } from '@pages/ui-kit'
import { EnvDetectModal } from './EnvDetectModal'
import { useCloseWithClass } from '../notices/useCloseWithClass'
import { envDetectStore } from './envDetectStore'
import { useEnvDetection } from './useEnvDetection'

export function EnvDetectButton() {
  const { visible, immediateShow } = envDetectStore((state) => state.envDetectModalState)
  useEnvDetection()
  const { openModal, closeModal } = envDetectStore.get()
  useCloseWithClass(closeModal)
  return (
    <>
      <Button type="text" icon={<ToolIcon name="pulse" />} onClick={() => openModal(false)}>
        环境检测
      </Button>
      {visible && <EnvDetectModal immediateShow={immediateShow} close={closeModal} />}
    </>
  )
}
