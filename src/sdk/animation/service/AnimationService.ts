/*
 * Prepares each slide's animation queues the first time that slide is current and can be found,
 * and shares them among the players. One player runs the steps of moving on, another the
 * animations set off by a trigger element, and a third the transitions between slides. A step
 * forward or back goes to a running transition first, then to the element player, and changes the
 * slide only when neither takes it. The stage's switch event then supplies the next slide's
 * queues. An edit replaces one collection, while a refresh drops them all and starts over.
 */
import { groupBy } from 'lodash-es'
import { withMembers } from '../../editing/group/withMembers'
import type { UtilSlotHandle } from '../../kernel/ids/slots'
import { Emitter } from '../../kernel/base/Emitter'
import { inject, injectable } from '../../kernel/di/container'
import { attachAnimationTarget } from '../../kernel/effects/animationSteps'
import type { IAnimationService, TriggerPositions } from '../../kernel/ids/IAnimationService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IInitDataProvider } from '../../kernel/ids/IInitDataProvider'
import { IModelIdService } from '../../kernel/ids/IModelIdService'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { IThumbnailsService } from '../../kernel/ids/IThumbnailsService'
import { CostIndicator, perfIndicator } from '../../kernel/monitor/perfIndicator'
import type { ElementModel } from '../../model/ElementModel'
import { LastingEffects } from '../effects/LastingEffects'
import { registerElementEffects } from '../effects/registerElementEffects'
import { animationAudioPlayer } from '../players/AnimationAudioPlayer'
import { ElementAnimationPlayer } from '../players/ElementAnimationPlayer'
import { findSlide, transitionOf } from '../players/slideTransition'
import { SlideTransitionPlayer } from '../players/SlideTransitionPlayer'
import { TriggerAnimationPlayer } from '../players/TriggerAnimationPlayer'
import { collectSlideAnimations, groupAnimationQueues } from '../queue/animationQueues'
import type { AnimationPlayEntry, SlideAnimationCollection } from '../queue/SlideAnimationCollection'
import { slideTransitionList } from '../records/animationCatalogue'
import type { Animation } from '../records/AnimationSaveInfoParser'
import { SlideTransitionHost } from '../transitions/SlideTransitionHost'
import { registerSlideTransitions } from '../transitions/registerSlideTransitions'
import { ElementAnimationWrapper } from '../effects/ElementAnimationWrapper'
import { AnimationEditorState } from './AnimationEditorState'

/** Leads the players from slide to slide. Each slide keeps its place in its animations until the courseware changes. */
@injectable()
export class AnimationService implements IAnimationService {
  readonly animation = new AnimationEditorState()
  readonly slidePlayer = new SlideTransitionPlayer()
  private elemTriggerPlayer = new TriggerAnimationPlayer()
  private elemAniPlayer = new ElementAnimationPlayer(this.animation)
  private lastingEffects = new LastingEffects()
  private statusChange = new Emitter<AnimationPlayEntry[]>()
  private collectionChange = new Emitter()
  /** By the slide's model id. */
  private aniDataCollection = new Map<string, SlideAnimationCollection>()
  /**
   * Handles of the wrappers that prepareSlide adds, by slide id. refresh needs them to take the
   * wrappers away, or preparing the slide again would add a second one.
   */
  private elemAniSlot = new Map<string, UtilSlotHandle>()
  /**
   * The background mode at the last display in play mode. Undefined equals neither true nor false,
   * so the first display after a refresh counts as a change.
   */
  private cacheIsBackgroundMode?: boolean
  /**
   * By slide id, then by the id of the targeted element. Filled by getElementEntries and emptied
   * at the end of the same turn.
   */
  private entriesOfTurn = new Map<string, Record<string, AnimationPlayEntry[]>>()

  /**
   * These pass on the players' own events. Field initialisers run from top to bottom, so the
   * players must stay above them.
   */
  onStatusChange = this.statusChange.event
  onAnimationCollectionChange = this.collectionChange.event
  onSlideAniChange = this.slidePlayer.onSlideAniChange
  onElemTriggerAni = this.elemTriggerPlayer.onElemTriggerAni
  onSwitchAniChange = this.elemAniPlayer.onSwitchAniChange

  constructor(
    @inject(IStageService) private stageService: IStageService,
    @inject(ISlideService) private slideService: ISlideService,
    @inject(IModelService) private modelService: IModelService,
    // Part of what the service is made with, though it asks for nothing yet.
    @inject(IThumbnailsService) _thumbnailsService: IThumbnailsService,
    @inject(IModelIdService) _modelIdService: IModelIdService,
    @inject(IInitDataProvider) initDataProvider: IInitDataProvider,
    @inject(IConfigService) private configService: IConfigService,
  ) {
    registerElementEffects()
    // SlideTransitionHost looks its view up in this registry while it renders, so the views must
    // be entered before init adds the host.
    registerSlideTransitions()
    for (const player of [this.elemAniPlayer, this.elemTriggerPlayer])
      player.onStatusChange((entries) => {
        // The lasting effects take in the entries before any listener hears of them, so a listener
        // that draws again finds them up to date.
        this.lastingEffects.follow(entries)
        this.statusChange.fire(entries)
      })
    this.slidePlayer.onSlideAniEnd(() => this.elemAniPlayer.playAfterSlideAni())

    // At this point the stage still has the old slide, so the animation that is ended belongs to
    // the slide being left.
    stageService.beforeSlideSwitch(() => {
      if (this.isPlayMode) this.elemAniPlayer.endPlayingAnimation()
    })
    stageService.onSlideSwitch(() => {
      // The trigger player still holds the queues of the slide that was left, because
      // initElemPlayer gives it the new ones only in a timeout. Resetting it afterwards would
      // reach the wrong slide.
      this.elemTriggerPlayer.resetPlaying()
      this.initElemPlayer()
      animationAudioPlayer.stopAll()
    })
    slideService.registerSlideMount(() => this.startDisplay())
    initDataProvider.onInitDataUpdated(() => this.refresh())
  }

  private get isPlayMode() {
    return this.configService.getEditMode() === 'play'
  }

  init() {
    // The current slide may not be found yet. The players then get undefined, and startDisplay
    // catches up when the slide is mounted.
    this.initElemPlayer()
    this.initSlidePlayer()
  }

  private initSlidePlayer() {
    // Unlike the wrappers of single slides, this slot serves every slide, and refresh leaves it in
    // place.
    this.stageService.addUtilSlot(SlideTransitionHost, {}, 'slideHOC')
  }

  /** The first slide on the stage comes with its transition too. The next ones follow the stage. */
  private startDisplay() {
    // Must be read before initElemPlayer, which may create the very collection it asks for.
    const isLate = !this.currentCollection
    if (isLate) this.initElemPlayer()
    if (!this.isPlayMode) return
    const isBackgroundMode = this.stageService.getBackgroundMode()
    // After a refresh the cache is undefined, so with a mode of false the first mount plays the
    // transition and stores false. The next mount compares false with false and goes on to the
    // other branch. There a late slide starts its own animations, unless a transition is running,
    // whose end starts them anyway.
    if (isBackgroundMode !== this.cacheIsBackgroundMode) {
      this.cacheIsBackgroundMode = isBackgroundMode
      this.slidePlayer.playCurrent()
      // Undoes the lock that refresh sets. Nothing else in this class does so.
      this.slidePlayer.unlockPlayer()
    } else if (isLate && !this.slidePlayer.getIsSlideAniPlaying()) this.elemAniPlayer.playAfterSlideAni()
  }

  /** A slide that is still being parsed has nothing to play. It is taken up when it is drawn. */
  private initElemPlayer() {
    const slideId = this.stageService.getCurrSlideId()
    if (findSlide(slideId) && !this.aniDataCollection.has(slideId)) this.prepareSlide(slideId)
    this.elemAniPlayer.updateAnimationData(this.currentCollection)
    // The slide id is the one of this call, but the map is read when the timer fires. Of two quick
    // switches the later timer fires last, so the trigger player ends up with the newer slide.
    setTimeout(() => this.elemTriggerPlayer.updateAnimationData(this.aniDataCollection.get(slideId)))
  }

  private prepareSlide(slideId: string) {
    // A slide may yield no slot. Its collection is stored all the same, so it counts as prepared
    // and isn't tried again before a refresh.
    const slot = this.slideService.addUtilSlot(ElementAnimationWrapper, {}, slideId, 'elementHOC')
    if (slot) this.elemAniSlot.set(slideId, slot)
    this.aniDataCollection.set(slideId, this.collectionOf(slideId, true))
  }

  /**
   * Groups the animations as the models hold them now. Only the first preparation of a slide asks
   * for the write back; the rebuild after an edit leaves the models alone.
   */
  private collectionOf(slideId: string, writeBack = false) {
    return groupAnimationQueues(
      this.getSlideElemAnimations(withMembers(this.slideService.getElementIds(slideId), this.modelService), writeBack),
      slideId,
    )
  }

  /** The animations of each element that may have some, with the element's model id in them. */
  getSlideElemAnimations(elementIds: readonly string[], writeBack = false): Animation[][] {
    // Gives one inner list for each element that stores a list, in the order of the ids. With two
    // animations on a, no list on b and an empty list on c, the result is [[a1, a2], []]: b drops
    // out and c stays.
    return elementIds.flatMap((id) => {
      const data = this.modelService.getModelSync(id)?.data
      const stored = data?.getIn('animations') as Animation[] | undefined
      if (!data || !stored) return []
      const animations = attachAnimationTarget(stored, { targetId: id })
      // The model is touched only if some animation names another target than its own element. If
      // all of them match, setting the list again would be a change without content.
      if (writeBack && stored.some(({ targetId }) => targetId !== id))
        data.set('animations', animations, { UNSAFE_STATE_REVERSIBLE: false })
      return [animations]
    })
  }

  /** After an edit of the current slide's animations. */
  updateAniDataCollection() {
    const slideId = this.stageService.getCurrSlideId()
    const collection = this.collectionOf(slideId)
    this.aniDataCollection.set(slideId, collection)
    this.elemAniPlayer.updateAnimationData(collection)
    // Fired after the map and the element player have the new collection, so listeners that ask
    // for either get the edited state.
    this.collectionChange.fire()
    this.animation.refreshMarks()
  }

  /** The courseware was opened, reset or pulled anew. */
  refresh() {
    // The players are locked and cleared while the collections still exist. The slide player then
    // stays locked until startDisplay finds a changed background mode in play mode.
    this.slidePlayer.lockPlayer()
    this.slidePlayer.clearPlayingEffect()
    this.elemAniPlayer.clearPlayingEffect()
    this.elemTriggerPlayer.clearPlayingEffect()
    animationAudioPlayer.clear()
    // Makes the next display in play mode start with the slide's transition again.
    this.cacheIsBackgroundMode = undefined
    // The slots must be removed before the map is cleared, because the map holds the only handles
    // kept here.
    for (const slot of this.elemAniSlot.values()) slot.remove()
    this.elemAniSlot.clear()
    this.aniDataCollection.clear()
    this.lastingEffects.forget()
    this.initElemPlayer()
  }

  private get currentCollection() {
    return this.aniDataCollection.get(this.stageService.getCurrSlideId())
  }

  getAnimationData() {
    return this.elemAniPlayer.getAnimationData()
  }

  getElementAnimationCollection(slideId = this.stageService.getCurrSlideId()): Partial<SlideAnimationCollection> {
    // An unprepared slide gives an empty object. The copy is shallow: its queues and play status
    // are the ones the players work with, so callers should only read them.
    return { ...this.aniDataCollection.get(slideId) }
  }

  /** Every element asks while its slide is drawn, so the slide's animations are gone through once a turn. */
  getElementEntries({ id, ctrlElement }: ElementModel): AnimationPlayEntry[] {
    const ownSlideId = ctrlElement.getSlideId()
    // Elements of the stage show on every slide.
    const slideId = this.aniDataCollection.has(ownSlideId) ? ownSlideId : this.stageService.getCurrSlideId()
    const collection = this.aniDataCollection.get(slideId)
    if (!collection) return []
    // The first question of a turn finds the map empty and orders the clearing; the later ones
    // find it filled and order nothing. Without the clearing, elements would go on getting entries
    // of a collection that has since been replaced.
    if (this.entriesOfTurn.size === 0) queueMicrotask(() => this.entriesOfTurn.clear())
    const known = this.entriesOfTurn.get(slideId)
    // Entries that target a, b and a again become two for a and one for b. An element without a
    // key of its own gets an empty list below.
    const byElement =
      known ?? groupBy(collectSlideAnimations(collection), ({ animationData }) => animationData.targetId)
    if (!known) this.entriesOfTurn.set(slideId, byElement)
    return byElement[id] ?? []
  }

  getElementInitialVisibility({ data }: ElementModel) {
    // Only the first animation counts. An element whose list starts with an appearance is hidden
    // at first; one with an empty list or none is visible.
    return (data.getIn('animations') as Animation[] | undefined)?.[0]?.category !== 'Appearance'
  }

  // Playing

  async playNext() {
    // During a transition the step belongs to the slide player, and its answer is passed on.
    // Otherwise true means that an element animation took the step, and false that the stage was
    // told to change the slide.
    if (this.slidePlayer.getIsSlideAniPlaying()) return this.slidePlayer.playNext()
    if (await this.elemAniPlayer.playNext()) return true
    // Timing starts here rather than at the top, so that steps within a slide aren't measured as a
    // slide switch.
    perfIndicator.timeStart(CostIndicator.slideSwitch)
    this.stageService.nextSlide()
    return false
  }

  async playPrev() {
    if (this.slidePlayer.getIsSlideAniPlaying()) return this.slidePlayer.playPrev()
    // Awaited, because a promise is itself truthy: without the await the stage would never be told
    // to go back.
    if (await this.elemAniPlayer.playPrev()) return true
    perfIndicator.timeStart(CostIndicator.slideSwitch)
    this.stageService.prevSlide()
    return false
  }

  playTriggerAni(triggerElementId: string) {
    this.elemTriggerPlayer.playTriggerAni(triggerElementId)
  }

  gotoSwitchAni(index: number) {
    this.elemAniPlayer.gotoSwitchAni(index)
  }

  gotoElementAni(positions: TriggerPositions) {
    this.elemTriggerPlayer.gotoElementAni(positions)
  }

  getSwitchAnimationIndex() {
    return this.elemAniPlayer.getSwitchAnimationIndex()
  }

  getElementAnimationIndex() {
    return this.elemTriggerPlayer.getElementAnimationIndex()
  }

  getPrevPlayDone() {
    // Without a collection both values are undefined and the answer is false, whereas
    // getNextPlayDone answers true in that case.
    const { index, status } = this.currentCollection?.switch.playStatus ?? {}
    return index === 0 && status === 'reset'
  }

  getNextPlayDone() {
    if (!this.currentCollection) return true
    const { queue, playStatus } = this.currentCollection.switch
    // In a queue of three, index 2 counts as done when it is playing or has ended, but not when it
    // is reset; index 1 never does. An empty queue has no last step, so it is checked by its
    // length.
    const isAtLastStep = playStatus.index === queue.length - 1
    return queue.length === 0 || (isAtLastStep && ['playing', 'end'].includes(playStatus.status))
  }

  // Previews while editing

  previewElemAnimation(animationId: string, callback?: () => void) {
    this.elemAniPlayer.playElemAnimation(animationId, callback)
  }

  previewAllSwitchAnimation(onStep?: (entries: AnimationPlayEntry[]) => void, onDone?: () => void) {
    // The promise is dropped on purpose of the signature: callers follow the preview through the
    // two callbacks.
    void this.elemAniPlayer.previewAllSwitchAnimation(onStep, onDone)
  }

  cancelPreviewAllSwitchAnimation() {
    this.elemAniPlayer.endAllAnimation()
  }

  cancelPreviewElementAnimation(animationId: string) {
    this.elemAniPlayer.cancelPreviewElementAnimation(animationId)
  }

  previewSlideAnimation(callback?: () => void) {
    const transition = transitionOf(this.stageService.getCurrSlideId())
    // On the first slide the index becomes -1, where an array has nothing, so the fallback stands
    // for there being no slide before.
    const lastSlideId = this.stageService.getSlideIds()[this.stageService.getCurrSlideIndex() - 1] ?? ''
    this.slidePlayer.previewSlideAnimation({ ...transition, lastSlideId, callback })
  }

  cancelPreviewSlideAnimation() {
    this.slidePlayer.cancelPreviewSlideAnimation()
  }

  /** The slide's transition as the catalogue names it. */
  getSlideAnimation(slideId: string) {
    if (!findSlide(slideId)) throw new Error('slide 不存在')
    const { transitionKey, duration } = transitionOf(slideId)
    // A slide's key may be longer than the catalogue's, so the first entry whose key is contained
    // in it is taken. If one catalogue key contained another, their order would decide.
    const entry = Object.values(slideTransitionList)
      .flat()
      .find(({ key }) => transitionKey.includes(key))
    // Not every entry has orientations. For those without, the result has no orientation property
    // at all.
    const orientation = entry?._getOrientationByRealAnimationType
    return {
      animationType: entry?.key ?? '',
      duration,
      ...(orientation && { orientation: orientation(transitionKey) }),
    }
  }
}
