import { useEffect, useState } from 'react'
import { LoggerClient, WsClient } from '@pages/channels'
import { Checkbox } from '@pages/ui-kit'

/** The classroom service keeps this setting. */
const readAutoUpdate = async () => Boolean((await WsClient.call('update.getAutoUpdate', {})).open)

const logFailure = (error: unknown) => LoggerClient.error('[settings]', 'auto update', error)

export function AutoUpdateSetting() {
  const [isOpen, setOpen] = useState(false)
  useEffect(() => void readAutoUpdate().then(setOpen, logFailure), [])

  async function change(open: boolean) {
    setOpen(open)
    try {
      await WsClient.call('update.setAutoUpdate', { open })
      setOpen(await readAutoUpdate())
    } catch (error) {
      setOpen(!open)
      logFailure(error)
    }
  }

  return (
    <Checkbox checked={isOpen} onChange={(checked) => void change(checked)}>
      自动更新版本
    </Checkbox>
  )
}
