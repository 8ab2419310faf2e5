import type { PictureToInsert, PlayerMessage, PlayerRequest } from '@shared/playerMessages'
import { onPlayerMessage, playerAddress } from '../courseware/playerMessages'

/** For as long as nothing gets on. */
const patienceMs = 120_000

/**
 * Adds the pictures at the end of the courseware, in a player that nobody sees. Gives the number of the first page with
 * them; rejects with what the teacher should know.
 */
export async function insertPictures(vxFileUid: string, pictures: PictureToInsert[]): Promise<number> {
  const address = playerAddress('insertion')
  const frame = document.createElement('iframe')
  frame.src = address
  // The browser doesn't draw what lies outside the window, and the player measures what it has drawn.
  frame.style.cssText = 'position: fixed; z-index: -1; inset: 0; width: 100%; height: 100%; border: 0; opacity: 0'
  frame.inert = true
  let stopWaiting = () => {}
  const answer = new Promise<number>((resolve, reject) => {
    const receive = (message: PlayerMessage) => {
      if (message.type === 'onInsertProgress') startTimer()
      if (message.type !== 'onInsertEnd') return
      if ('page' in message.data) resolve(message.data.page)
      else reject(new Error(message.data.problem))
    }
    let timer: number | undefined
    const startTimer = () => {
      clearTimeout(timer)
      timer = window.setTimeout(() => reject(new Error('课件服务太久没有回应')), patienceMs)
    }
    startTimer()
    const stopHearing = onPlayerMessage(frame, address, receive)
    stopWaiting = () => {
      clearTimeout(timer)
      stopHearing()
    }
    frame.onload = () => {
      const data = { vxFileUid, signingKey: window.GLOBAL_VARS.ids.coursewareSigningKey, pictures }
      frame.contentWindow!.postMessage({ type: 'insertion', data } satisfies PlayerRequest, new URL(address).origin)
    }
  })
  document.body.append(frame)
  return answer.finally(() => {
    stopWaiting()
    frame.remove()
  })
}
