import { GlobalStore } from '@pages/stores/global'
import { ToolIcon } from '@pages/ui-kit'
import styles from './UserAvatar.module.css'

/** The teacher's photo, else the first letter of the name, which comes a moment after the login. */
export function UserAvatar({ size }: { size: number }) {
  const userInfo = GlobalStore((state) => state.userInfo)
  const place = { width: size, height: size, fontSize: size * 0.43 }
  if (userInfo?.photoUrl) return <img className={styles.avatar} style={place} src={userInfo.photoUrl} alt="" />
  return (
    <span className={styles.avatar} style={place}>
      {userInfo?.nickname?.[0] ?? <ToolIcon name="user" />}
    </span>
  )
}
