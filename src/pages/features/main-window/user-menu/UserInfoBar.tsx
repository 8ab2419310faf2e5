import type { ReactNode } from 'react'
import { WindowKey } from '@shared/window-keys'
import { openWebPage, webPages } from '@pages/features/shared'
import { endTeaching, logout, noLoginMode } from '@pages/session'
import { GlobalStore, maskPhone } from '@pages/stores/global'
import { Button, Confirm, EllipsisText, ToolIcon } from '@pages/ui-kit'
import { ChildWindowManager } from '@pages/window-system'
import { UserAvatar } from './UserAvatar'
import styles from './UserInfoBar.module.css'

/** Who uses the app, and what concerns them. Every click closes it. */
export function UserInfoBar({ onOpenChange }: { onOpenChange: (open: boolean) => void }) {
  const isNoLoginMode = GlobalStore((state) => state.isNoLoginMode())
  return (
    <div className={styles.bar} onClick={() => onOpenChange(false)}>
      <UserBaseInfo />
      {!isNoLoginMode && <Cell title="账号管理" onClick={() => void openWebPage(webPages.account)} />}
      <AboutCell />
      {isNoLoginMode ? (
        <Button type="primary" size="small" className={styles.login} onClick={() => void goToLogin()}>
          去登录
        </Button>
      ) : (
        <>
          <div className={styles.divider} />
          <button type="button" className={styles.logout} onClick={() => void logout()}>
            退出登录
          </button>
        </>
      )}
    </div>
  )
}

function UserBaseInfo() {
  const userInfo = GlobalStore((state) => state.userInfo)
  return (
    <div className={styles.user}>
      <UserAvatar size={56} />
      <div>
        <EllipsisText ellipsis className={styles.name} text={userInfo?.nickname ?? '未登录'} />
        {userInfo?.phone && <div className={styles.phone}>{maskPhone(userInfo.phone)}</div>}
      </div>
    </div>
  )
}

function AboutCell() {
  const version = GlobalStore(({ device }) => device.serviceVersion)
  return (
    <Cell title="关于" onClick={() => ChildWindowManager.getInstance().show(WindowKey.aboutus)}>
      V{version}
    </Cell>
  )
}

const Cell = ({ title, onClick, children }: { title: string; onClick: () => void; children?: ReactNode }) => (
  <button type="button" className={styles.cell} onClick={onClick}>
    {title}
    <span className={styles.value}>
      {children} <ToolIcon name="caret-right" />
    </span>
  </button>
)

async function goToLogin() {
  if (GlobalStore.get().isTeaching()) {
    if (!(await confirmEndOfClass())) return
    await endTeaching(true)
  }
  await noLoginMode.exitNoLoginMode(false)
}

const confirmEndOfClass = () =>
  new Promise<boolean>((resolve) => {
    const content = (
      <>
        <div>如进行登录，将会退出授课</div>
        <div>且学生端需要输入姓名才能进入课堂</div>
      </>
    )
    Confirm.info({
      title: '确认登录后使用？',
      content,
      okText: '确认结束',
      cancelText: '取 消',
      onOk: () => resolve(true),
      onCancel: () => resolve(false),
    })
  })
