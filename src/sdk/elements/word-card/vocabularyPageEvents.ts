import { Emitter } from '../../kernel/base/Emitter'

const vocabularyPageFocusChanged = new Emitter<{ id: string }>()
const pausePlayingAudioEvent = new Emitter<{ source: string }>()

export const vocabularyPageEvents = {
  vocabularyPageFocusChanged,
  /** A text of the page with this model id is being edited from now on. */
  onVocabularyPageFocusChanged: vocabularyPageFocusChanged.event,
  pausePlayingAudioEvent,
  /** A word is about to be read aloud; all others fall silent. */
  onPausePlayingAudioEvent: pausePlayingAudioEvent.event,
}
