import { recordStep } from '../../../editing/history/recordStep'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { ICommandService } from '../../../kernel/ids/ICommandService'
import { IElementService } from '../../../kernel/ids/IElementService'
import { II18ner } from '../../../kernel/ids/II18ner'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import type { ElementModel } from '../../../model/ElementModel'
import { allElementsHave, defaultButtons, mergeCustomButtons, type CtrlButton } from './ctrlButtons'
import { applyColor, type ColorTarget, type PickedColor } from './ctrlColors'

interface Toolbar {
  /** Has the whole widget drawn again. */
  forceUpdate(): void
  /** New shapes take the colours that were picked last. */
  onColorPickerValueChange(color: PickedColor): void
}

const selection = () => orvuDepsContainer.get(ISelectionService)
const selectedIds = () => [...selection().getSelectedElementIds()]

/** Knows the buttons of one selection, which of them is on, and what they do. */
export class PlayCtrlButtonList {
  /** The button that was pressed last and is still on. */
  curType = ''
  isShowPick = false
  /** The buttons shown last. */
  totalList: CtrlButton[] = []

  constructor(private toolbar: Toolbar) {}

  getList(models: readonly ElementModel[]): CtrlButton[] {
    const texts = orvuDepsContainer.get(II18ner)
    const own = defaultButtons
      .filter(({ ctrlConfig }) => allElementsHave(models, ctrlConfig))
      .map((button) => ({ ...button, func: this.actions[button.type], text: texts.formatMessage(button.text) }))
    this.totalList = [...mergeCustomButtons(models), ...own]
    return this.totalList
  }

  isActive({ type, stateKey }: CtrlButton, models: readonly ElementModel[]) {
    return stateKey ? allElementsHave(models, stateKey) : type === this.curType
  }

  press(type: string) {
    const button = this.totalList.find((each) => each.type === type)
    if (button) this.commonHandle(button)
  }

  private commonHandle(button: CtrlButton) {
    const { type, ctrlActivable, func } = button
    const wasOn = this.curType === type
    this.isShowPick = false
    if (type !== 'toTop') this.setCurType(wasOn ? '' : type)
    else if (this.curType !== 'copy') this.setCurType('')
    // A second press only turns a picker off. What element types do themselves is their own matter.
    const isOwn = type in this.actions
    if (!isOwn || !ctrlActivable || !wasOn) func?.({ forceUpdate: this.toolbar.forceUpdate })
    this.toolbar.forceUpdate()
  }

  setCurType(type: string) {
    this.curType = type
  }

  /** Of the border or the fill, by the button that is on. */
  updateColor(value: string) {
    const target = this.curType as ColorTarget
    applyColor(selection().getSelectedElements(), target, value)
    this.toolbar.onColorPickerValueChange({ type: target === 'foreground' ? 'stroke' : 'fill', value })
    this.toolbar.forceUpdate()
  }

  private colorPick = () => {
    this.isShowPick = true
  }

  private toTop = () => this.execute('elementToTop')

  private delete = () => this.execute('deleteElements')

  private execute(command: 'elementToTop' | 'deleteElements') {
    orvuDepsContainer.get(ICommandService).executeCommand(command, { elemIds: selectedIds() })
  }

  /** Marks the elements that hand out copies of themselves when they are dragged. */
  private copy = () => {
    const elementService = orvuDepsContainer.get(IElementService)
    const ids = selectedIds()
    const canClone = !ids.every((id) => elementService.getCloneStatus(id))
    recordStep(() => ids.forEach((id) => elementService.setCloneStatus(id, canClone)))
  }

  private actions: Record<string, () => void> = {
    foreground: this.colorPick,
    background: this.colorPick,
    toTop: this.toTop,
    copy: this.copy,
    delete: this.delete,
  }
}
