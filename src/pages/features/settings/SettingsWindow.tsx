import { WindowKey } from '@shared/window-keys'
import { useEffect, useRef } from 'react'
import { GlobalStore } from '@pages/stores/global'
import { SmallWindow } from '@pages/ui-kit'
import { getCurrentWindow, withWindowProvider } from '@pages/window-system'
import styles from './SettingsWindow.module.css'
import { StudentSettings } from './student-side/StudentSettings'
import { TeacherSettings } from './teacher-side/TeacherSettings'

/** Every control writes its setting at once, so there is nothing to save. */
function SettingsWindow() {
  useShowOnSignIn()
  return (
    <SmallWindow windowKey={WindowKey.settings} title="功能设置">
      <main className={styles.settings}>
        <h2>教师端</h2>
        <TeacherSettings />
        <h2>学生端</h2>
        <StudentSettings />
      </main>
    </SmallWindow>
  )
}

/** Some settings appear only with a teacher, who may have come to see them. */
function useShowOnSignIn() {
  const isSignedIn = GlobalStore(({ userInfo }) => Boolean(userInfo))
  const wasSignedIn = useRef(isSignedIn)
  useEffect(() => {
    if (isSignedIn && !wasSignedIn.current) getCurrentWindow()?.show()
    wasSignedIn.current = isSignedIn
  }, [isSignedIn])
}

export default withWindowProvider(WindowKey.settings)(SettingsWindow)
