import { useState } from 'react'
import { Modal } from '@pages/ui-kit'
import type { DeviceSelection } from '../../deviceSelection'
import { emptyCommand } from '../remoteCommandStore'
import { CommandFooter } from './CommandFooter'
import { ManualCommandForm } from './ManualCommandForm'

/** Starts a program that is in no list. */
export function CustomCommandModal(props: { selection: DeviceSelection; onClose: () => void }) {
  const [command, setCommand] = useState(emptyCommand)
  return (
    <Modal open width={548} border closable={false} title="自定义规则">
      <ManualCommandForm command={command} onChange={setCommand} />
      <CommandFooter {...props} command={command} />
    </Modal>
  )
}
