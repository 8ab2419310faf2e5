/*
 * Holds what an editor marks on the stage: active animations, number and alias marks, previewing
 * and the hovered element. Setters store the new value before they fire its event, so a listener
 * that calls a getter already sees the new state. Changes that affect the marks then fire a common
 * event as well. Active animations follow the selection of elements but can also be set directly.
 */
import { Emitter } from '../../kernel/base/Emitter'
import { orvuDepsContainer } from '../../kernel/di/container'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import type { Animation } from '../records/AnimationSaveInfoParser'
import { elementAnimationList, slideTransitionList } from '../records/animationCatalogue'

/** What is marked on the stage while animations are edited. */
export class AnimationEditorState {
  /**
   * Ids of animations, not of elements. The array is stored, sent to listeners and returned
   * without a copy, so whoever holds it must not change it in place.
   */
  private actAnimations: string[] = []
  private isShowAnimationNumberMark = false
  private isShowAnimationAlias = false
  private isAnimationPreviewing = false
  private actAnimationsChange = new Emitter<string[]>()
  private numberMarkChange = new Emitter<boolean>()
  private aliasChange = new Emitter<boolean>()
  private previewingChange = new Emitter<boolean>()
  private hoverElementChange = new Emitter<string | undefined>()
  private marksChange = new Emitter()
  private hoveredElementId?: string
  private modelService = orvuDepsContainer.get(IModelService)
  private slideService = orvuDepsContainer.get(ISlideService)

  /**
   * Field initialisers run from top to bottom, so the emitters must stay declared above the events
   * that are taken from them.
   */
  onActAnimationsChange = this.actAnimationsChange.event
  onNumberMarkChange = this.numberMarkChange.event
  onAnimationAliasChange = this.aliasChange.event
  onAnimationPreviewingChange = this.previewingChange.event
  onHoverElementChange = this.hoverElementChange.event
  /** Whether and how elements are marked. Every element of a slide listens, so there is one event for all of it. */
  onMarksChange = this.marksChange.event

  constructor() {
    // Each change of selection replaces the active animations, including those set directly. An
    // empty selection leaves none active.
    orvuDepsContainer.get(ISelectionService).onSelectedElementChange(({ newSelectedElementIds }) => {
      this.setActiveAnimations(newSelectedElementIds.flatMap((id) => this.animationIdsOf(id)))
    })
  }

  private animationIdsOf(elementId: string): string[] {
    // An element without a model or without animations adds nothing. Ids shared by several
    // selected elements are not merged.
    const animations = (this.modelService.getModelSync(elementId)?.data.getIn('animations') ?? []) as Animation[]
    return animations.map(({ id }) => id)
  }

  getSlideAnimationList() {
    return slideTransitionList
  }

  getElementAnimationList() {
    return elementAnimationList
  }

  switchAnimationNumberMark(isShown: boolean) {
    this.isShowAnimationNumberMark = isShown
    this.numberMarkChange.fire(isShown)
    this.refreshMarks()
  }

  getIsShowAnimationNumberMark() {
    return this.isShowAnimationNumberMark
  }

  /** Aliases are the short names by which the editor lists elements. */
  switchAnimationAlias(isShown: boolean) {
    this.isShowAnimationAlias = isShown
    this.aliasChange.fire(isShown)
    this.refreshMarks()
  }

  getIsShowAnimationAlias() {
    return this.isShowAnimationAlias
  }

  switchAnimationPreviewing(isPreviewing: boolean) {
    this.isAnimationPreviewing = isPreviewing
    this.previewingChange.fire(isPreviewing)
    this.refreshMarks()
  }

  getIsAnimationPreviewing() {
    return this.isAnimationPreviewing
  }

  /**
   * Without an argument, no animation stays active. Unlike the switches, this doesn't fire the
   * common event for marks.
   */
  setActiveAnimations(animationIds: string[] = []) {
    this.actAnimations = animationIds
    this.actAnimationsChange.fire(animationIds)
  }

  setActiveAnimationsFromSDK(animationIds?: string[]) {
    this.setActiveAnimations(animationIds)
  }

  getActAnimations() {
    return this.actAnimations
  }

  /** Outlines an element that may become a trigger. */
  setHoverElement(elementId?: string) {
    // Undefined ends the hover and is passed on to listeners like any id.
    this.hoveredElementId = elementId
    this.hoverElementChange.fire(elementId)
    this.refreshMarks()
  }

  getHoveredElementId() {
    return this.hoveredElementId
  }

  /**
   * Changes no state, so it can be called from outside whenever the marks should be drawn anew.
   */
  refreshMarks() {
    this.marksChange.fire()
  }

  /** The type and the element's number among those of its type: "text2". Empty when it isn't on the slide. */
  getElementAlias(elementId: string): string {
    const ids = this.slideService.getElementIds()
    const typeOf = (id: string): string => this.modelService.getModelSync(id)?.data.get('_type') ?? ''
    const position = ids.indexOf(elementId)
    if (position < 0) return ''
    const type = typeOf(elementId)
    // Counts the elements of this type up to and including this one: in Text, MathFormula, Text
    // the last gets 2. The number isn't stored, so it shifts when an earlier element of the type
    // goes away or the order changes.
    const number = ids.slice(0, position + 1).filter((id) => typeOf(id) === type).length
    // Puts an underscore before each capital and drops a leading one: "MathFormula" becomes
    // "_Math_Formula" and then "math_formula". A run of capitals is split letter by letter, so
    // "PPTXShape" gives "p_p_t_x_shape".
    return type.replace(/[A-Z]/g, '_$&').replace(/^_/, '').toLowerCase() + number
  }
}
