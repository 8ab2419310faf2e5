import { WindowKey } from '@shared/window-keys'
import { expect, onTestFinished, test, vi } from 'vitest'
import { click, draw } from '@pages/ui-kit/testing/draw'
import { openTestWindow } from '@pages/window-system/testing/openTestWindow'
import { playUpdates } from '../update/testing/playUpdates'
import { CheckUpdateLink } from './CheckUpdateLink'

test('two quick clicks check for updates once, and the newest version is told by its number', async () => {
  const { asked } = playUpdates({ check: { action: 'newest' } })
  onTestFinished(openTestWindow({ cKey: WindowKey.aboutus }).close)
  draw(<CheckUpdateLink version="1.4.2" />)
  click('检测新版本')
  click('检测新版本')
  await vi.waitFor(() => expect(document.body.textContent).toContain('V1.4.2 已经是最新版本'))
  expect(asked.checkUpdate).toHaveBeenCalledOnce()
  click('好 的')
})
