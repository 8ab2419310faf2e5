import type { CSSProperties } from 'react'
import { recordStep } from '../../../editing/history/recordStep'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { colorBrushCreator } from '../../../model/brushes'
import { createFormulaData } from '../../../save-info/text/formulaCharacters'
import { TextElementController } from '../../../text-layer/TextElementController'
import { textEditorManager } from '../../../text-layer/textEditorManager'
import { chemicalFormulaEditRequests, mathFormulaEditEvents } from '../../formula/formulaEditEvents'
import { activityEvents } from '../activityEvents'
import { withTextColor } from '../activityText'
import type { ActivityCheckStatus, ActivityFormulaType } from '../kinds/activityKinds'
import type { FormulaContent } from '../records/activityRecords'
import {
  actionClasses,
  type ActivityItemAction,
  type ActivityItemActionParams,
  type AnimationEndEvent,
} from './activityItemActions'
import { ActivityItemHooks } from './ActivityItemHooks'
import type { ActivityItemData, ActivityItemModel, HotArea } from './ActivityItemModel'

/** A new content. Formulas are MathML; a text goes in when there is no formula. */
export interface ItemContent {
  mathMl?: string
  chemicalFormula?: string
  /** Of `mathMl`. */
  formulaType?: ActivityFormulaType
  color?: string
  text?: string
}

interface ActionEffect {
  begin?(params: ActivityItemActionParams): void
  /** When the glide, or another transition of the item's transform, has ended. */
  end?(params: ActivityItemActionParams): void
}

const checkClasses: Partial<Record<ActivityCheckStatus, string>> = {
  CHECKRIGHT: 'check-right',
  CHECKWRONG: 'check-wrong',
}

/** What play engines do with an item, and its formula. Nothing here but the chemical editor makes an undo step. */
export class ActivityItemBaseController extends TextElementController<ActivityItemData> {
  readonly activityHooks = new ActivityItemHooks()

  private readonly actionEffects: Partial<Record<ActivityItemAction, ActionEffect>> = {
    eatUp: {
      begin: () => {
        this.setHasInitElementShow(true)
        this.setIsElementShow(false)
      },
      end: ({ id }) => {
        if (this.hasStoredId(id)) this.setIsLocked(true)
      },
    },
    showHotSpot: {
      begin: ({ elementIds = [], hotSpotOffset }) => {
        if (elementIds.length === 0) return
        this.updateOHotSpotOffset(hotSpotOffset)
        this.updateOverlapElements(elementIds)
      },
    },
    hideHotSpot: {
      begin: () => {
        this.setCssStyle({})
        this.updateOHotSpotOffset(0)
        this.updateOverlapElements([])
      },
    },
    resetPosition: {
      begin: ({ prePosition: { offsetX = 0, offsetY = 0 } = { x: 0, y: 0 } }) =>
        this.setCssStyle({ transform: `translate(${-offsetX}px,${-offsetY}px)`, transition: 'all 0.3s' }),
      end: ({ id, prePosition }) => {
        if (!prePosition || !this.isGliding || !this.hasStoredId(id)) return
        this.data.merge({ x: prePosition.x, y: prePosition.y, cssStyle: {} })
      },
    },
  }

  constructor(init: { slideId: string; data: ActivityItemData }) {
    super(init)
    this.initPosition()
  }

  private hasStoredId(id: string): boolean {
    return this.data.get('id') === id
  }

  // Places

  setPosition(x: number, y: number) {
    this.data.merge({ x, y })
  }

  /** From now on a reset takes the item to where it is now. */
  initPosition() {
    const { x, y } = this.data.getSome(['x', 'y'])
    this.data.merge({ initX: x, initY: y, hide: false })
  }

  resetPosition() {
    const { initX, initY } = this.data.getSome(['initX', 'initY'])
    this.data.merge({ x: initX, y: initY })
  }

  // Gaps

  setHotAreaList(hotAreaList: HotArea[]) {
    this.data.merge({ hotAreaList })
  }

  changeHotAreaClass(index: number | undefined, className: string) {
    if (index !== undefined) this.data.setIn(['hotAreaList', index, 'className'], className)
  }

  /** Of all gaps when none is given. */
  clearHotAreaClass(indexes: readonly number[] = []) {
    const isCleared = (index: number) => indexes.length === 0 || indexes.includes(index)
    const hotAreaList = this.data.getIn('hotAreaList')
    this.data.setIn(
      ['hotAreaList'],
      hotAreaList.map((area, index) => (isCleared(index) ? { ...area, className: '' } : area)),
    )
  }

  // Looks

  setCheckStatus(checkStatus: ActivityCheckStatus) {
    this.data.merge({ checkStatus, checkStatusClass: checkClasses[checkStatus] ?? '' })
  }

  setClass(className: string) {
    this.data.merge({ className, ...(className === actionClasses.eatUp && { hide: true }) })
  }

  setCssStyle(cssStyle: CSSProperties) {
    this.data.merge({ cssStyle })
  }

  updateOverlapElements(overlapElements: string[]) {
    this.data.merge({ overlapElements })
  }

  updateOHotSpotOffset(hotSpotOffset?: number) {
    if (hotSpotOffset !== undefined) this.data.merge({ hotSpotOffset })
  }

  setIsElementShow(isShown: boolean) {
    this.setElementShow(isShown)
  }

  // Actions

  executeCurrentAction(params: ActivityItemActionParams) {
    const { type, afterAnimationEnd } = params
    const { begin, end } = this.actionEffects[type] ?? {}
    this.setClass(actionClasses[type])
    begin?.(params)
    if (afterAnimationEnd) this.activityHooks.registerAnimation(type, afterAnimationEnd)
    this.activityHooks.registerTranslation(end && (() => end(params)))
  }

  afterAnimation(event: AnimationEndEvent) {
    this.activityHooks.afterAnimation(event)
  }

  afterTranslation() {
    this.activityHooks.afterTranslation()
  }

  /** The view goes, and with it animations and glides before their end. */
  endAnimation() {
    this.activityHooks.afterAnimation({ animationName: '', target: null })
  }

  endGlide() {
    if (this.isGliding) this.afterTranslation()
  }

  private get isGliding(): boolean {
    return Object.keys(this.data.getIn('cssStyle') ?? {}).length > 0
  }

  // Formula

  /** Formulas are shown in place of the text. */
  getFormula(): FormulaContent | undefined {
    return this.data.getIn('contents')?.[0]
  }

  openFormula() {
    const formula = this.getFormula()
    mathFormulaEditEvents.formulaToEdit.fire({
      modelId: this.data.getId(),
      mathML: formula?._type === 'MathFormula' ? formula.mathML : '',
      resultType: 'MathML',
      color: formula?.foreground?.color,
    })
  }

  openChemicalFormula() {
    const formula = this.getFormula()
    const modelId = this.data.getId()
    chemicalFormulaEditRequests.edit.fire({
      mathML: formula?._type === 'ChemicalFormula' ? formula.mathML : '',
      onFinish(mathML) {
        // The editor may be open for long.
        const { modelService } = serviceAccessor
        if (!modelService.isModelExist(modelId)) return
        const { ctrlElement } = modelService.getModelSync<ActivityItemModel>(modelId)!
        recordStep(() => ctrlElement.editFormula(mathML, 'ChemicalFormula'))
      },
    })
  }

  editFormula(mathMl: string, formulaType: ActivityFormulaType, color?: string) {
    this.updateContent({ mathMl, formulaType, color })
  }

  updateContent({ mathMl, chemicalFormula, formulaType, color, text }: ItemContent) {
    const mathML = mathMl || chemicalFormula
    activityEvents.activityFormulaChange.fire()
    if (mathML) {
      this.editFormulaInner(mathML, color, formulaType ?? (mathMl ? 'MathFormula' : 'ChemicalFormula'))
    } else if (text) {
      this.data.set('contents', [])
      textEditorManager.updateContent(this.getTextEditorId(), text)
    }
  }

  editFormulaInner(mathML: string, color: string | undefined, type: ActivityFormulaType) {
    const { width, height } = this.data.getSome(['width', 'height'])
    const [formula = createFormulaData({ type, width, height, mathML }), ...others] = this.data.getIn('contents') ?? []
    const foreground = color ? colorBrushCreator(color) : formula.foreground
    this.data.set('contents', [{ ...formula, _type: type, mathML, foreground }, ...others])
    this.clearText()
    if (!color) return
    // The formula has the colour of the text that may follow it.
    for (const field of ['text', 'richText'] as const) {
      const richText = this.data.getIn(field)
      if (richText) this.data.set(field, withTextColor(richText, color))
    }
  }

  deleteFormula() {
    this.data.set('contents', [])
    activityEvents.activityFormulaChange.fire()
    textEditorManager.updateCanEditable(this.getTextEditorId(), true)
    this.enterEdit()
  }

  clearText() {
    textEditorManager.updateContent(this.getTextEditorId(), '')
  }
}
