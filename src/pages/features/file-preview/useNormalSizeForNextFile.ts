import { useEffect, useRef } from 'react'
import { getCurrentWindow } from '@pages/window-system'

/** A window that was maximised for one file shows the next at its normal size. */
export function useNormalSizeForNextFile(file: unknown) {
  const shown = useRef(file)
  useEffect(() => {
    if (shown.current === file) return
    shown.current = file
    getCurrentWindow()?.unmaximize()
  }, [file])
}
