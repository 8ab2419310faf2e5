import { Button, ToolIcon } from '@pages/ui-kit'
import { EnvDetectModal } from './EnvDetectModal'
import { envDetectStore } from './envDetectStore'
import { useEnvDetection } from './useEnvDetection'

export function EnvDetectButton() {
  const { visible, immediateShow } = envDetectStore((state) => state.envDetectModalState)
  useEnvDetection()
  const { openModal, closeModal } = envDetectStore.get()
  return (
    <>
      <Button type="text" icon={<ToolIcon name="pulse" />} onClick={() => openModal(false)}>
        环境检测
      </Button>
      {visible && <EnvDetectModal immediateShow={immediateShow} close={closeModal} />}
    </>
  )
}
