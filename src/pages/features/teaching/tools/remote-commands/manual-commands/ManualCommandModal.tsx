import { useState } from 'react'
import { Modal, Radio, RadioGroup } from '@pages/ui-kit'
import type { DeviceSelection } from '../../deviceSelection'
import { emptyCommand, historyLimit, type ManualCommand, teachingRemoteCommandStore } from '../remoteCommandStore'
import { CommandFooter } from './CommandFooter'
import { ManualCommandForm } from './ManualCommandForm'
import styles from './ManualCommandModal.module.css'

/** Takes up a command that was run before. */
export function ManualCommandModal(props: { selection: DeviceSelection; onClose: () => void }) {
  const [command, setCommand] = useState(emptyCommand)
  return (
    <Modal open width={640} border closable={false} title={`展示最近${historyLimit}条有名称的命令列表 `}>
      <div className={styles.content}>
        <ManualCommandHistoryList onChange={setCommand} />
        <ManualCommandForm command={command} onChange={setCommand} />
      </div>
      <CommandFooter {...props} command={command} />
    </Modal>
  )
}

function ManualCommandHistoryList({ onChange }: { onChange: (command: ManualCommand) => void }) {
  const [chosenUid, setChosenUid] = useState('')
  const history = teachingRemoteCommandStore(({ historyManualRunAppList }) => historyManualRunAppList)
  function choose(uid: string) {
    setChosenUid(uid)
    const { uid: _, ...command } = history.find((entry) => entry.uid === uid)!
    onChange(command)
  }
  return (
    <RadioGroup className={styles.history} value={chosenUid} onChange={choose}>
      {history.map(({ uid, name, path }) => (
        <Radio key={uid} value={uid}>
          <span className={styles.name} title={name || path}>
            {name || path}
          </span>
        </Radio>
      ))}
    </RadioGroup>
  )
}
