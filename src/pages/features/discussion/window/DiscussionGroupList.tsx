import { AvatarType } from '@pages/classroom'
import { EllipsisText, joinClasses, ToolIcon } from '@pages/ui-kit'
import { DiscussionBoardStore } from '../discussionBoardStore'
import type { DiscussionGroup } from '../discussionTypes'
import { formatDiscussionTime } from '../formatDiscussionTime'
import styles from './DiscussionGroupList.module.css'

const shownUnreadLimit = 98

export function DiscussionGroupList() {
  const groups = DiscussionBoardStore(({ groupList }) => groupList)
  const selectedUid = DiscussionBoardStore(({ currentSelectedGroupUid }) => currentSelectedGroupUid)
  return (
    <nav className={styles.list}>
      {groups.map((group, index) => (
        <button
          key={group.groupUid}
          type="button"
          className={joinClasses(styles.group, group.groupUid === selectedUid && styles.selected)}
          aria-current={group.groupUid === selectedUid}
          onClick={() => DiscussionBoardStore.set({ currentSelectedGroupUid: group.groupUid })}
        >
          <GroupAvatar group={group} />
          <GroupTexts group={group} isTotal={index === 0} />
        </button>
      ))}
    </nav>
  )
}

const GroupAvatar = ({ group: { avatar, name, unReadCount } }: { group: DiscussionGroup }) => (
  <span className={styles.avatar} style={{ background: avatar.background, color: avatar.textColor }}>
    {avatar.type === AvatarType.image ? <ToolIcon name="users-three" active /> : [...name].slice(0, 2).join('')}
    {unReadCount > 0 && <span className={styles.badge}>{unReadCount > shownUnreadLimit ? '...' : unReadCount}</span>}
  </span>
)

const GroupTexts = ({ group: { name, latestMessage }, isTotal }: { group: DiscussionGroup; isTotal: boolean }) => (
  <span className={styles.texts}>
    <span className={styles.line}>
      <EllipsisText text={name} ellipsis className={styles.name} />
      {isTotal && <ToolIcon name="push-pin" active className={styles.tag} />}
      {latestMessage && <time className={styles.time}>{formatDiscussionTime(latestMessage.sendTime)}</time>}
    </span>
    {latestMessage?.content && (
      <EllipsisText text={latestMessage.content} ellipsis title={null} className={styles.preview} />
    )}
  </span>
)
