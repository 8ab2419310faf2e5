import type { IClipboardProvider } from '../../../kernel/ids/IClipboardProvider'
import { BaseCommand } from '../BaseCommand'

export class CopyElementsCommand extends BaseCommand<IClipboardProvider> {
  execute() {
    this.executor.copyElements()
  }
}

export class CopyTextCommand extends BaseCommand<IClipboardProvider> {
  execute() {
    this.executor.copyText()
  }
}

export class CutElementsCommand extends BaseCommand<IClipboardProvider> {
  execute() {
    this.executor.cutElements()
  }
}

export class CutTextCommand extends BaseCommand<IClipboardProvider> {
  execute() {
    this.executor.cutText()
  }
}

export class PasteElementsCommand extends BaseCommand<IClipboardProvider> {
  execute() {
    return this.executor.pasteElements()
  }
}
