import { Emitter } from '../../kernel/base/Emitter'

const VOLUME_KEY = 'DICTATION_VOLUME'
const DEFAULT_VOLUME = 30

export interface DictationChange {
  status: 'pause' | 'continue'
}

const systemVolumeChange = new Emitter<number>()
const dictationChange = new Emitter<DictationChange>()

/** Volumes run from 0 to 100. A host that listens sets the system's loudness, otherwise the readings follow. */
export const dictationEvents = {
  onSystemVolumeChange: systemVolumeChange.event,
  hasSystemVolume: () => systemVolumeChange.hasListeners,

  /** A stored volume is where the next dictation begins. */
  setSystemVolume(volume: number, isStored = true) {
    if (isStored) localStorage.setItem(VOLUME_KEY, String(volume))
    systemVolumeChange.fire(volume)
  },

  getStoredVolume: () => Number(localStorage.getItem(VOLUME_KEY) ?? DEFAULT_VOLUME),

  /** Asks the running dictation to pause or to go on. */
  changeDictationStatus: (change: DictationChange) => dictationChange.fire(change),
  onDictationChange: dictationChange.event,
}
