import { useEffect, useRef, useState } from 'react'
import { useIsOpen, WebSiteRow } from '@pages/features/shared'
import { Button, LeaveButton, Modal, ToolIcon } from '@pages/ui-kit'
import { type DeviceSelection, describeTargets } from '../../deviceSelection'
import dialog from '../dialogs.module.css'
import { type OpenedPage, teachingRemoteCommandStore } from '../remoteCommandStore'
import styles from './RemoteOpenWebPageModal.module.css'
import { newPage, openPages } from './webPages'
import { WebSiteHistoryModal } from './WebSiteHistoryModal'

const maxRows = 50

interface RemoteOpenWebPageModalProps {
  selection: DeviceSelection
  onClose: () => void
}

/** Opens web pages on student devices. */
export function RemoteOpenWebPageModal({ selection, onClose }: RemoteOpenWebPageModalProps) {
  const [rows, setRows] = useState(() => [newPage()])
  const [isHistoryOpen, setHistoryOpen] = useState(false)
  const hasHistory = teachingRemoteCommandStore(({ historyWebSiteList }) => historyWebSiteList.length > 0)
  const change = (id: string, changes: Partial<OpenedPage>) =>
    setRows((current) => current.map((row) => (row.id === id ? { ...row, ...changes } : row)))
  const isOpen = useIsOpen()

  async function open() {
    if ((await openPages(rows, selection)) && isOpen()) onClose()
  }

  return (
    <Modal open width={548} closable={false} title={`${describeTargets(selection.getSelectedDevices())}需打开的网址`}>
      <div className={styles.rows}>
        {rows.map((row) => (
          <WebSiteRow
            key={row.id}
            entry={row}
            descPlaceholder="网址名称（选填）"
            isTaken={(url) => rows.some((other) => other !== row && other.url === url)}
            onChange={(changes) => change(row.id, changes)}
            onRemove={rows.length > 1 ? () => setRows(rows.filter((other) => other !== row)) : undefined}
          />
        ))}
        <ScrolledTo count={rows.length} />
      </div>
      <div className={dialog.footer}>
        <div className={dialog.links}>
          <Button
            type="text"
            icon={<ToolIcon name="plus" />}
            disabled={rows.length >= maxRows}
            onClick={() => setRows([...rows, newPage()])}
          >
            新增网址
          </Button>
          {hasHistory && (
            <Button type="text" icon={<ToolIcon name="clock" />} onClick={() => setHistoryOpen(true)}>
              历史记录
            </Button>
          )}
        </div>
        <LeaveButton onLeave={onClose}>取 消</LeaveButton>
        <Button type="primary" disabled={rows.every(({ url }) => !url)} onClick={() => void open()}>
          远程打开
        </Button>
      </div>
      {isHistoryOpen && hasHistory && (
        <WebSiteHistoryModal selection={selection} onClose={() => setHistoryOpen(false)} />
      )}
    </Modal>
  )
}

/** The end of a list, which comes into view with each new row. */
function ScrolledTo({ count }: { count: number }) {
  const end = useRef<HTMLDivElement>(null)
  const countBefore = useRef(count)
  useEffect(() => {
    if (count > countBefore.current) end.current!.scrollIntoView({ block: 'end' })
    countBefore.current = count
  }, [count])
  return <div ref={end} />
}
