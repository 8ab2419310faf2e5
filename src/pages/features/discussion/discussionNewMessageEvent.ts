import { windowMessageChannel } from '@pages/window-system'

const eventName = 'mix_window_new_discussion_event'

/** Tells every window that a group has a new message. */
export const discussionNewMessageEvent = {
  emitNewMessage: (groupUid: string) => windowMessageChannel.send(eventName, groupUid),
  onNewMessage: (listener: (groupUid: string) => void) =>
    windowMessageChannel.on(eventName, (_sender, groupUid: string) => listener(groupUid)),
}
