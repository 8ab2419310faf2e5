import { useState } from 'react'
import { DeviceControlStore, displayName, type ProcessInfo } from '@pages/stores/device-control'
import { Button, Checkbox, CloseIcon, RefreshBtn, Spin, TextInput, ToolIcon } from '@pages/ui-kit'
import { ControlFrame } from '../ControlFrame'
import { closeWindow, ControlView, showView } from '../controlViews'
import { addApplication } from './addApplication'
import { ApplicationName } from './ApplicationName'
import styles from './ApplicationWhiteList.module.css'
import { useApplicationList } from './useApplicationList'

export function ApplicationWhiteList() {
  const { shown, selection, sync, toggle, clear, save } = useApplicationList()
  const hasViolations = DeviceControlStore(({ violations }) => violations.records.length > 0)

  return (
    <ControlFrame
      title="应用白名单"
      tools={<RefreshBtn onClick={sync} />}
      footer={
        <>
          {hasViolations && (
            <Button
              type="text"
              className={styles.violations}
              icon={<ToolIcon name="warning-circle" />}
              onClick={() => showView(ControlView.violations)}
            >
              违规记录
            </Button>
          )}
          <Button onClick={closeWindow}>取 消</Button>
          <Button type="primary" onClick={save}>
            {selection.length > 0 ? `确 定(${selection.length})` : '确 定'}
          </Button>
        </>
      }
    >
      <div className={styles.hint}>请选择学生可使用的应用，超出使用范围将视为违规操作</div>
      <div className={styles.panels}>
        <section className={styles.panel}>
          {shown.length > 0 ? <Choices applications={shown} selection={selection} onToggle={toggle} /> : <Spin />}
        </section>
        <section className={styles.panel}>
          <Selected
            applications={shown.filter(({ key }) => selection.includes(key))}
            count={selection.length}
            onRemove={(key) => toggle(key, false)}
            onClear={clear}
          />
        </section>
      </div>
    </ControlFrame>
  )
}

interface ChoicesProps {
  applications: ProcessInfo[]
  selection: string[]
  onToggle: (key: string, isAllowed: boolean) => void
}

function Choices({ applications, selection, onToggle }: ChoicesProps) {
  const [searchText, setSearchText] = useState('')
  const found = applications.filter((info) => displayName(info).toLowerCase().includes(searchText.toLowerCase()))
  return (
    <>
      <TextInput
        type="search"
        placeholder="搜索应用名称"
        allowClear
        onChange={({ target }) => setSearchText(target.value)}
      />
      <div className={styles.list}>
        {found.map((info) => (
          <div key={info.key} className={styles.entry}>
            <Checkbox checked={selection.includes(info.key)} onChange={(isTicked) => onToggle(info.key, isTicked)}>
              <ApplicationName info={info} searchText={searchText} />
            </Checkbox>
          </div>
        ))}
        {searchText && found.length === 0 && <div className={styles.nothing}>暂无搜索结果</div>}
      </div>
      <Button type="text" className={styles.add} icon={<ToolIcon name="plus" />} onClick={() => void addApplication()}>
        添加应用程序
      </Button>
    </>
  )
}

interface SelectedProps {
  applications: ProcessInfo[]
  count: number
  onRemove: (key: string) => void
  onClear: () => void
}

function Selected({ applications, count, onRemove, onClear }: SelectedProps) {
  return (
    <>
      <div className={styles.head}>
        <span>
          已选 <span className={count > 0 ? styles.count : undefined}>{count}</span> 个
        </span>
        {count > 0 && (
          <Button type="link" onClick={onClear}>
            清空
          </Button>
        )}
      </div>
      <div className={styles.list}>
        {applications.map((info) => (
          <div key={info.key} className={styles.entry}>
            <ApplicationName info={info} />
            <Button type="text" size="small" title="移除" icon={<CloseIcon />} onClick={() => onRemove(info.key)} />
          </div>
        ))}
      </div>
    </>
  )
}
