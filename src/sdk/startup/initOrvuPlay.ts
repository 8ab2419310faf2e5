import type { SdkConfig } from '../kernel/config/SdkConfig'
import type { PublicApi } from '../play/public-api/createPublicApi'
import { OrvuPlay } from './OrvuPlay'

/** The running player with the members of its API. A lite start leaves those out. */
export type RunningPlay = OrvuPlay & PublicApi

/** Starts the player in the host's container. Rejects with "init data fail" when the courseware can't be opened. */
export async function initOrvuPlay(config: SdkConfig): Promise<RunningPlay> {
  const play = new OrvuPlay(config.container)
  if (config.options?.isLite) await play.initLite(config)
  else Object.assign(play, await play.init(config))
  followWindowSize(play)
  return play as RunningPlay
}

/** Takes the page's two slots over, whoever had them. */
function followWindowSize(play: OrvuPlay) {
  window.onresize = () => play.resize({ width: window.innerWidth, height: window.innerHeight })
  window.onorientationchange = () => {
    // The window tells its old size for a while after it was turned.
    const resizeToScreen = () => play.resize({ width: screen.width, height: screen.height })
    window.addEventListener('resize', resizeToScreen, { once: true })
  }
}
