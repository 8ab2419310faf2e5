/*
 * Draws the given messages in their order, each with its sender's label and, where showTime is
 * set, the time. Which field of the sender serves as the label follows a setting in GlobalStore,
 * so a change there relabels the whole list. The ref goes to the outer div, which lets a parent
 * scroll it.
 */
import { forwardRef } from 'react'
import { DeviceDisplayKey } from '@pages/classroom'
import { GlobalStore } from '@pages/stores/global'
import { joinClasses } from '@pages/ui-kit'
import type { DiscussionMessage, DiscussionSender } from '../discussionTypes'
import { formatDiscussionTime } from '../formatDiscussionTime'
import { isDiscussionSelf } from '../isDiscussionSelf'
import styles from './DiscussionMessageList.module.css'

function getSenderLabel({ name, deviceName, ip, seat }: DiscussionSender, displayKey: DeviceDisplayKey) {
  if (displayKey === DeviceDisplayKey.deviceName) return deviceName
  if (displayKey === DeviceDisplayKey.ip) return ip
  // An empty or absent seat gets a text of its own; the other fields are shown as they are.
  if (displayKey === DeviceDisplayKey.seat) return seat || '无编号'
  return name
}

export const DiscussionMessageList = forwardRef<HTMLDivElement, { messages: DiscussionMessage[] }>(
  function DiscussionMessageList({ messages }, ref) {
    const displayKey = GlobalStore(({ teachingDeviceDisplayInfoKey }) => teachingDeviceDisplayInfoKey)
    return (
      <div ref={ref} className={styles.list}>
        {messages.map(({ uid, content, sender, sendTime, showTime }) => (
          <div key={uid} className={joinClasses(styles.message, isDiscussionSelf(sender.uid) && styles.own)}>
            {showTime && <time className={styles.time}>{formatDiscussionTime(sendTime)}</time>}
            <span className={styles.sender}>{getSenderLabel(sender, displayKey)}</span>
            <div className={styles.bubble}>{content}</div>
          </div>
        ))}
      </div>
    )
  },
)
