import { Button, Empty, EmptyImage } from '@pages/ui-kit'
import { useCloudReturn } from '../useCloudReturn'

interface LoadErrorEmptyProps {
  msg?: string
  onClick: () => void
}

/** Stands for what could not be loaded, until it can be. */
export function LoadErrorEmpty({ msg = '网络异常，请稍后重试', onClick }: LoadErrorEmptyProps) {
  useCloudReturn(onClick)
  return (
    <Empty image={EmptyImage.networkError} desc={msg}>
      <Button type="primary" onClick={onClick}>
        重新加载
      </Button>
    </Empty>
  )
}
