import { useIsOpen } from '@pages/features/shared'
import { Button, LeaveButton } from '@pages/ui-kit'
import type { DeviceSelection } from '../../deviceSelection'
import dialog from '../dialogs.module.css'
import type { ManualCommand } from '../remoteCommandStore'
import { runManualCommand } from './runManualCommand'

interface CommandFooterProps {
  command: ManualCommand
  selection: DeviceSelection
  onClose: () => void
}

/** Runs the command; the dialog stays when that fails. */
export function CommandFooter({ command, selection, onClose }: CommandFooterProps) {
  const isOpen = useIsOpen()
  async function run() {
    if ((await runManualCommand(selection.getSelectedDevices(), command)) && isOpen()) onClose()
  }
  return (
    <div className={dialog.footer}>
      <LeaveButton onLeave={onClose}>取 消</LeaveButton>
      <Button type="primary" disabled={!command.path || !command.name} onClick={() => void run()}>
        确 定
      </Button>
    </div>
  )
}
