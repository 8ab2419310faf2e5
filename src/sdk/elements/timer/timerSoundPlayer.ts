import { sdkAssets } from '../../assets/sdkAssets'

/** One for the whole page: a new sound takes the place of the old one. */
let audio: HTMLAudioElement | undefined

export const timerSounds = {
  warning: sdkAssets.orvu_images_timer_TimerWarning,
  ending: sdkAssets.orvu_images_timer_TimerEnding,
}

export const timerSoundPlayer = {
  play({ src, muted = false, ended }: { src?: string; muted?: boolean; ended?(): void } = {}) {
    const player = (audio ??= new Audio())
    if (src) {
      player.src = src
      player.load()
    }
    player.muted = muted
    if (ended) player.addEventListener('ended', ended, { once: true })
    // A start right after loading may be refused once. Without sound the time still shows.
    player.play().catch(() => player.play().catch(() => {}))
  },

  pause() {
    audio?.pause()
  },
}
