import { HashRouter } from 'react-router'
import { WindowKey } from '@shared/window-keys'
import { useTakeOverRequestListener } from '@pages/features/teaching'
import { useTransferRecordAutoSync } from '@pages/features/transfers'
import { withWindowProvider } from '@pages/window-system'
import { MainLayout } from './MainLayout'
import { useClassServices } from './useClassServices'
import { useDeviceLogoutListener } from './useDeviceLogoutListener'
import { useQuitQuestion } from './useQuitQuestion'
import { useProcessViolationRecorder } from './violations/useProcessViolationRecorder'

/** Mounted once for as long as the app runs: closing the window only hides it, so that a class goes on. */
function MainWindowRoot() {
  useClassServices()
  useDeviceLogoutListener()
  useTakeOverRequestListener()
  useProcessViolationRecorder()
  useQuitQuestion()
  useTransferRecordAutoSync()
  return (
    <HashRouter>
      <MainLayout />
    </HashRouter>
  )
}

export default withWindowProvider(WindowKey.main)(MainWindowRoot)
