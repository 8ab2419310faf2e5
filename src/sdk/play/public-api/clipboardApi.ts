import { orvuDepsContainer } from '../../kernel/di/container'
import { IClipboardProvider } from '../../kernel/ids/IClipboardProvider'
import { forward } from './forward'

/** Where the page may not read the system's clipboard, the SDK pastes what it copied itself. */
export function createClipboardApi() {
  const clipboard = orvuDepsContainer.get(IClipboardProvider)
  return {
    ...forward(clipboard, ['copySlides', 'cutSlides', 'isStashEmpty', 'onCopyElements', 'copyElements']),

    async pasteElements() {
      const { isDenied } = await clipboard.pasteElements()
      if (isDenied) await clipboard.pasteElementsByInnerData()
    },

    async pastSlides(event?: ClipboardEvent) {
      const { isDenied } = await clipboard.pastSlides(event)
      if (isDenied) await clipboard.pastSlidesByInnerData()
    },
  }
}
