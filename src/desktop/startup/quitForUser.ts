import type { Shell } from '@shell/types'
import { setTimeout as wait } from 'node:timers/promises'
import type { HostWindowService } from '../host-window'

const answerWithinMs = 3000

/**
 * Ends the app, unless a class is running. Then the host page asks the teacher, and ends the app itself once the
 * students are free.
 */
export async function quitForUser(
  { messageChannel }: Pick<HostWindowService, 'messageChannel'>,
  app: Pick<Shell['app'], 'quit'>,
) {
  const answer = await Promise.race([
    messageChannel.invoke('click-quit'),
    wait(answerWithinMs, undefined, { ref: false }),
  ])
  const isAsking = answer?.success && answer.result[0] === true
  if (!isAsking) await app.quit()
}
