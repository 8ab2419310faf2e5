import { omit } from 'lodash-es'
import type { ContextMenuConfiguration } from '../../../editing/context-menu/ContextMenu'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import type { ElementEditableProperty } from '../../../model/CtrlElement'
import type { TextPropertyChange } from '../../../text-layer/formatting/TextEditableProperty'
import type { RichText } from '../../../text-layer/RichText'
import { textEditorManager } from '../../../text-layer/textEditorManager'
import { textVerticalAlignmentOrder, type ActivityType } from '../kinds/activityKinds'
import { ActivityItemBaseController } from './ActivityItemBaseController'
import { getActivityItemTypeFlags } from './activityItemFlags'
import { activityItemMenu } from './activityItemMenu'

/** Kinds whose items have their places from the activity. */
const arrangedTypes: (ActivityType | undefined)[] = ['GroupCompetition', 'Judge', 'Choice']

/** The one way to read and change a piece of an activity. */
export class ActivityItemController extends ActivityItemBaseController {
  private initOK = false

  /** Takes over what the kind of the slide's activity decides. */
  initConfig() {
    if (this.initOK) return
    this.initOK = true
    const activityType = this.findActivityType()
    this.ctrlItemDisplaying()
    this.data.merge({
      activityType,
      ...getActivityItemTypeFlags(activityType, this.data.get('resourceType')),
    })
  }

  findActivityType(): ActivityType | undefined {
    const [activity] = serviceAccessor.slideService.getExtensionsByType('Activity', this.slideId)
    return activity?.data.get(['key'])
  }

  ctrlItemDisplaying() {
    this.toggleCtrlBox(serviceAccessor.configService.isEditMode())
  }

  /** Border and handles. */
  toggleCtrlBox(isOn: boolean) {
    this.data.merge({ ctrlPinch: isOn, ctrlBorder: isOn })
  }

  /** While a page of its own plays the activity, nothing on the slide may catch the pointer. */
  takeNoRoom() {
    const { width: originWidth, height: originHeight } = this.data.getSome(['width', 'height'])
    if (originWidth > 0) this.data.merge({ originWidth, originHeight, width: 0, height: 0 })
  }

  // What the user may do

  isCanInteract(options: { multipleSelect?: boolean } = {}): boolean {
    if (options.multipleSelect && !serviceAccessor.configService.isEditMode()) return false
    return super.isCanInteract(options)
  }

  canMove(): boolean {
    const { activityType, resourceType } = this.data.getSome(['activityType', 'resourceType'])
    if (arrangedTypes.includes(activityType)) return false
    const isSlot = activityType === 'TextMatch' && resourceType === 'Container'
    return !isSlot || serviceAccessor.configService.isEditMode()
  }

  /** Playing leaves nothing to undo. */
  checkNoHistoryRecord(): boolean {
    return !serviceAccessor.configService.isEditMode()
  }

  canEdit(): boolean {
    return this.data.get('ctrlEditable') && !this.getFormula()
  }

  canEditText(): boolean {
    return this.getTextEditor()?.CanEditable ?? false
  }

  // Text

  updateRichText(richText: RichText) {
    this.data.set('text', richText)
  }

  updateTextContent(text: string) {
    textEditorManager.updateContent(this.getTextEditorId(), text)
  }

  // Properties

  getIsHideLayoutPanel(): boolean {
    return arrangedTypes.includes(this.data.get('activityType'))
  }

  getDisableLevel(): boolean {
    return this.data.get('disableLevel')
  }

  getEditableProperty() {
    return {
      ...this.getEditingEditableProperty(),
      ...omit(super.getEditableProperty(), 'ctrlRatioLocked'),
      isHideLayoutPanel: this.getIsHideLayoutPanel(),
      disableLevel: this.getDisableLevel(),
    }
  }

  setEditableProperty(properties: ElementEditableProperty & TextPropertyChange) {
    const marker = super.setEditableProperty(properties)
    const { verticalTextAlignment } = properties
    if (verticalTextAlignment !== undefined) {
      this.data.set('textVerticalAlignment', textVerticalAlignmentOrder[verticalTextAlignment])
      this.data.set('richText', this.data.getIn('text'))
    }
    this.setEditingEditableProperty(properties)
    return marker
  }

  /** Hosts call it when they have changed the background. The option is no longer the one of the activity then. */
  panelChangeElementsBackgroundCb() {
    if (this.data.get('activityType') === 'GroupCompetition') this.data.set('activityId', '')
  }

  updateInitData(record: SaveRecord) {
    super.updateInitData(record)
    this.initPosition()
  }

  getContextMenuConfiguration(): ContextMenuConfiguration | undefined {
    return activityItemMenu(this)
  }
}
