import { Emitter } from '../../kernel/base/Emitter'

const VOLUME_KEY = 'DICTATION_VOLUME'
const systemVolumeChange = new Emitter<number>()

/** The dictation doesn't change the loudness itself: the host sets the system's. */
export const dictationEvents = {
  onSystemVolumeChange: systemVolumeChange.event,

  /** From 0 to 100. A stored volume is where the next dictation begins. */
  setSystemVolume(volume: number, isStored = true) {
    if (isStored) localStorage.setItem(VOLUME_KEY, String(volume))
    systemVolumeChange.fire(volume)
  },
}
