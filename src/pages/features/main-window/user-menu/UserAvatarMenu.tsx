import { Popover } from 'antd'
import { useState } from 'react'
import { UserAvatar } from './UserAvatar'
import styles from './UserAvatarMenu.module.css'
import { UserInfoBar } from './UserInfoBar'

export function UserAvatarMenu() {
  const [isOpen, setOpen] = useState(false)
  return (
    <Popover
      trigger="click"
      placement="bottomRight"
      arrow={false}
      open={isOpen}
      onOpenChange={setOpen}
      content={<UserInfoBar onOpenChange={setOpen} />}
    >
      <button type="button" className={styles.button} title="个人信息">
        <UserAvatar size={28} />
      </button>
    </Popover>
  )
}
