import { Emitter } from '../kernel/base/Emitter'
import { injectable } from '../kernel/di/container'
import type { IClipboardProvider } from '../kernel/ids/IClipboardProvider'

const denied = async () => ({ isDenied: true })

/** For builds without the clipboard: commands and tools find one that neither takes nor gives anything. */
@injectable()
export class NoClipboard implements IClipboardProvider {
  onPasteSlide = new Emitter<{ slideIds: string[] }>().event
  onCopyElements = new Emitter<string[]>().event
  init() {}
  dispose() {}
  cutText() {}
  copyText() {}
  copyElements() {}
  cutElements() {}
  copyInner() {}
  copySlides = () => false
  cutSlides = () => false
  pastSlides = denied
  pasteElements = denied
  async pastSlidesByInnerData() {}
  async pasteElementsByInnerData() {}
  isStashEmpty = () => true
  isInputElement = () => false
}
