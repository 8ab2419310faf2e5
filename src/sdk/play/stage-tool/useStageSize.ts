import { useEffect, useState } from 'react'
import type { Size } from '../../kernel/base/PositionInfo'
import { useService } from '../../kernel/di/useService'
import { IStageService } from '../../kernel/ids/IStageService'

/** In pixels of the page. */
export function useStageSize(): Size {
  const stageService = useService(IStageService)
  const [size, setSize] = useState(() => stageService.getSize())
  useEffect(() => {
    const resizing = stageService.onResize(() => setSize(stageService.getSize()))
    return () => resizing.dispose()
  }, [stageService])
  return size
}
