import { useEffect, useState } from 'react'

/** Lets files be dropped on the element that `setContainer` is given. */
export function useFileDrop(onDrop: (files: File[]) => void) {
  const [container, setContainer] = useState<HTMLElement | null>(null)
  useEffect(() => {
    if (!container) return
    // Only where "dragover" is prevented may anything be dropped.
    const accept = (event: DragEvent) => event.preventDefault()
    const drop = (event: DragEvent) => {
      event.preventDefault()
      const files = [...(event.dataTransfer?.files ?? [])]
      if (files.length) onDrop(files)
    }
    container.addEventListener('dragover', accept)
    container.addEventListener('drop', drop)
    return () => {
      container.removeEventListener('dragover', accept)
      container.removeEventListener('drop', drop)
    }
  }, [container, onDrop])
  return { container, setContainer }
}
