import { isEqual } from 'lodash-es'
import { useState } from 'react'
import { MervikClient } from '@pages/channels'
import { DeviceControlService, DeviceControlStore, type WebSiteEntry } from '@pages/stores/device-control'
import { askTeacher, isWebSite, notWebSiteText, WebSiteRow } from '@pages/features/shared'
import { Button, showMessage, ToolIcon } from '@pages/ui-kit'
import { ControlFrame } from '../ControlFrame'
import { closeWindow, confirmSaved, onlineDevices } from '../controlViews'
import styles from './WebSiteWhiteList.module.css'

const emptyRow = (): WebSiteEntry => ({ url: '', desc: '', id: String(Date.now()) })

const filledRows = (rows: WebSiteEntry[]) => rows.filter(({ url, desc }) => url || desc)

export function WebSiteWhiteList() {
  const [saved] = useState(() => DeviceControlStore.get().webSiteWhiteList)
  const [rows, setRows] = useState(() => (saved.length > 0 ? saved : [emptyRow()]))
  const change = (changed: number, entry: Partial<WebSiteEntry>) =>
    setRows((current) => current.map((row, index) => (index === changed ? { ...row, ...entry } : row)))

  async function remove(removed: number) {
    const isSaved = removed < saved.length
    const mayRemove =
      !isSaved ||
      (await askTeacher({
        title: '确定删除网址白名单？',
        content: '删除后，学生不可访问该网址',
        okText: '确 定',
        cancelText: '取 消',
      }))
    if (mayRemove) setRows((current) => current.filter((_, index) => index !== removed))
  }

  return (
    <ControlFrame
      title="网址白名单"
      hasChanges={!isEqual(filledRows(rows), filledRows(saved))}
      footer={
        <>
          <Button onClick={closeWindow}>取 消</Button>
          <Button type="primary" onClick={() => save(rows)}>
            确 定
          </Button>
        </>
      }
    >
      <div className={styles.rows}>
        {rows.map((row, index) => (
          <WebSiteRow
            key={row.id ?? index}
            entry={row}
            descPlaceholder="备注（选填）"
            isTaken={(url) => rows.some((other, place) => place !== index && other.url === url)}
            onChange={(entry) => change(index, entry)}
            onRemove={rows.length > 1 ? () => void remove(index) : undefined}
          />
        ))}
      </div>
      <Button
        type="text"
        className={styles.add}
        icon={<ToolIcon name="plus" />}
        onClick={() => setRows((current) => [...current, emptyRow()])}
      >
        新增网址
      </Button>
    </ControlFrame>
  )
}

function save(rows: WebSiteEntry[]) {
  const webSiteWhiteList = filledRows(rows)
  if (webSiteWhiteList.some(({ url }) => url && !isWebSite(url))) {
    return void showMessage({ msg: notWebSiteText, type: 'error' })
  }
  DeviceControlStore.set({ webSiteWhiteList })
  DeviceControlService.setWebSiteListToDevices(onlineDevices()).catch(() => {}) // They get it when they next start.
  MervikClient.push('URL_whitelist', { web_name: webSiteWhiteList.map(({ url }) => url).join('，') })
  confirmSaved()
}
