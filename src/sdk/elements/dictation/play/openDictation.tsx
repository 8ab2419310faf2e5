/*
 * Opens the window of a dictation and ties the player and the listeners to its lifetime.
 * openDictation() asks before it replaces a running dictation; startDictation() sets the volume,
 * creates the player and shows the window. The close button, a reset of the stage and a lost
 * network all lead to endDictation(), which removes the element under MODAL_ID. The callback given
 * to showAcrossSlides() disposes the subscriptions.
 */
import { orvuDepsContainer } from '../../../kernel/di/container'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { ICrossSlideElementService } from '../../../kernel/ids/ICrossSlideElementService'
import { IInitDataProvider } from '../../../kernel/ids/IInitDataProvider'
import { bindEvents } from '../../../kernel/utils/bindEvents'
import { showAcrossSlides } from '../../../ui/showAcrossSlides'
import { DictationStatus, type DictationCardModel } from '../DictationCardModel'
import { dictationEvents } from '../dictationEvents'
import { dictationNetworkErrorModal } from '../dictationNetworkErrorModal'
import { confirmDictation } from './DictationConfirmModal'
import { DictationPlayer } from './DictationPlayer'
import { MovableDictationModal } from './MovableDictationModal'

const MODAL_ID = 'DICTATION_MODAL_ID'
/** The host's own sounds are heard again afterwards. */
const VOLUME_AFTERWARDS = 50

/** Reads the words of a card in a window over the stage. There is one dictation at a time. */
export function openDictation(model: DictationCardModel) {
  const crossSlideElements = orvuDepsContainer.get(ICrossSlideElementService)
  if (!crossSlideElements.get(MODAL_ID)) {
    startDictation(model)
    return
  }
  confirmDictation('NEW', () => {
    // Both windows go by the same id, so the old one has to go first.
    crossSlideElements.remove(MODAL_ID)
    startDictation(model)
  })
}

function startDictation(model: DictationCardModel) {
  // Comes before any change: without a network, the system volume and the card stay as they were.
  if (!navigator.onLine) {
    dictationNetworkErrorModal.showNetworkError()
    return
  }
  const volume = dictationEvents.getStoredVolume()
  dictationEvents.setSystemVolume(volume)
  // The stored volume counts up to 100, the card's up to 1: 40 becomes 0.4.
  model.data.set('volume', volume / 100, { UNSAFE_STATE_REVERSIBLE: false })

  const { stageService } = serviceAccessor
  const player = new DictationPlayer(model, stageService)
  const endDictation = () => {
    dictationEvents.setSystemVolume(VOLUME_AFTERWARDS, false)
    orvuDepsContainer.get(ICrossSlideElementService).remove(MODAL_ID)
  }
  const loseNetwork = () => {
    dictationNetworkErrorModal.showNetworkError()
    endDictation()
  }
  // The player has a dispose() too and so fits in the list; bindEvents() returns a bare function
  // and is wrapped to match.
  const subscriptions = [
    orvuDepsContainer.get(IInitDataProvider).onInitDataUpdated(() => player.checkVolume()),
    stageService.onReset(endDictation),
    { dispose: bindEvents(window, { offline: { handler: loseNetwork } }) },
    player,
  ]
  showAcrossSlides(MODAL_ID, <MovableDictationModal player={player} onEnd={endDictation} />, () =>
    subscriptions.forEach((subscription) => subscription.dispose()),
  )
  // A dictation that has ended shows its end again.
  if (player.getState().dictationStatus !== DictationStatus.END) player.checkVolume()
}
