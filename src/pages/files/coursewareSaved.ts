import { windowMessageChannel } from '@pages/window-system'

const eventName = 'courseware-saved'

/** From whichever window a courseware was changed; lists of them name its version. */
export const coursewareSaved = {
  tell: () => windowMessageChannel.send(eventName),
  on: (listener: () => void) => windowMessageChannel.on(eventName, listener),
}
