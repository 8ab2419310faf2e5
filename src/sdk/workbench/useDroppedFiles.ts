import { useEffect } from 'react'
import { isStageCovered } from '../kernel/utils/isForStage'
import { insertFiles } from './toolbar/chooseMedia'

/** Pictures, sounds and videos that are dropped on the page come onto the slide. The browser would open them instead. */
export function useDroppedFiles() {
  useEffect(() => {
    const listening = new AbortController()
    const take = (event: DragEvent) => {
      if (event.defaultPrevented || !event.dataTransfer?.types.includes('Files')) return
      event.preventDefault()
      const files = [...event.dataTransfer.files]
      if (event.type === 'drop' && files.length > 0 && !isStageCovered()) insertFiles(files)
    }
    for (const type of ['dragover', 'drop'] as const) window.addEventListener(type, take, { signal: listening.signal })
    return () => listening.abort()
  }, [])
}
