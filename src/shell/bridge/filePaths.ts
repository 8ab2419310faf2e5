import { heldFiles } from '../window/heldFiles.ts'

/**
 * Gives every file that the user drops or chooses its `path`. Only the desktop process can ask the browser for it, so
 * the event is held back meanwhile and then sent again. A file whose path can't be read has an empty one.
 */
export function addFilePaths(readPaths: (count: number) => Promise<string[]>) {
  const sentAgain = new WeakSet<Event>()

  const hold = async (event: Event, files: File[], makeAgain: () => Event) => {
    const target = event.composedPath()[0]
    event.preventDefault()
    event.stopImmediatePropagation()
    const again = makeAgain()
    // One event at a time: the files lie open for the desktop process to find.
    Object.assign(window, { [heldFiles]: files })
    const paths = await readPaths(files.length).catch((error: unknown) => {
      console.error('The paths of the files could not be read:', error)
      return []
    })
    files.forEach((file, index) =>
      Object.defineProperty(file, 'path', { value: paths[index] ?? '', configurable: true }),
    )
    sentAgain.add(again)
    target.dispatchEvent(again)
  }

  window.addEventListener(
    'drop',
    (event) => {
      const files = [...(event.dataTransfer?.files ?? [])]
      if (files.length === 0 || sentAgain.has(event)) return
      void hold(event, files, () => {
        const dataTransfer = new DataTransfer()
        for (const file of files) dataTransfer.items.add(file)
        const { clientX, clientY, screenX, screenY, ctrlKey, shiftKey, altKey } = event
        const place = { clientX, clientY, screenX, screenY, ctrlKey, shiftKey, altKey }
        return new DragEvent('drop', { ...place, dataTransfer, bubbles: true, cancelable: true, composed: true })
      })
    },
    true,
  )
  window.addEventListener(
    'change',
    (event) => {
      const input = event.composedPath()[0]
      const files = input instanceof HTMLInputElement ? [...(input.files ?? [])] : []
      if (files.length === 0 || sentAgain.has(event)) return
      void hold(event, files, () => new Event('change', { bubbles: true }))
    },
    true,
  )
}
