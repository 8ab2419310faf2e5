import { Tooltip } from 'antd'
import { useState } from 'react'
import { displayName, type ProcessInfo } from '@pages/stores/device-control'
import { HighlightText, ToolIcon } from '@pages/ui-kit'
import styles from './ApplicationWhiteList.module.css'

const isAddress = (path: string) => /^(https?|data|blob):/.test(path)

/** Icon and name of an application. */
export function ApplicationName({ info, searchText }: { info: ProcessInfo; searchText?: string }) {
  const name = displayName(info)
  return (
    <>
      <ApplicationIcon path={info.icoPath} />
      <Tooltip title={name} mouseEnterDelay={0.5}>
        <span className={styles.name}>
          <HighlightText text={name} searchText={searchText} />
        </span>
      </Tooltip>
    </>
  )
}

/** A file of a student's device can't be read here, and then the common icon stands in. */
function ApplicationIcon({ path }: { path?: string }) {
  const [isBroken, setBroken] = useState(false)
  if (!path || isBroken) return <ToolIcon name="app-window" className={styles.icon} />
  const address = isAddress(path) ? path : window.__shell?.fileAddress(path)
  return <img className={styles.icon} src={address} alt="" onError={() => setBroken(true)} />
}
