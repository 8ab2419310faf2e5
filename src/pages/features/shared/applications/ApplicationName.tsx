import { Tooltip } from 'antd'
import { useEffect, useRef, useState } from 'react'
import { HighlightText, ToolIcon } from '@pages/ui-kit'
import styles from './ApplicationPicker.module.css'

interface ApplicationNameProps {
  name: string
  icoPath?: string
  searchText?: string
}

/** Icon and name of an application. */
export const ApplicationName = ({ name, icoPath, searchText }: ApplicationNameProps) => (
  <>
    <ApplicationIcon key={icoPath} path={icoPath} />
    <Tooltip title={name} mouseEnterDelay={0.5}>
      <span className={styles.name}>
        <HighlightText text={name} searchText={searchText} />
      </span>
    </Tooltip>
  </>
)

const isAddress = (path: string) => /^(https?|data|blob):/.test(path)

/** An icon may still be on its way to this computer. */
const retryMs = 200

/** A file of a student's device can't be read here, and then the common icon stands in. */
function ApplicationIcon({ path }: { path?: string }) {
  const [state, setState] = useState<'shown' | 'missing' | 'shownAgain' | 'broken'>('shown')
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])

  function fail() {
    if (state === 'shownAgain') return setState('broken')
    setState('missing')
    timer.current = setTimeout(() => setState('shownAgain'), retryMs)
  }
  if (!path || state === 'missing' || state === 'broken') return <ToolIcon name="app-window" className={styles.icon} />
  const address = isAddress(path) ? path : window.__shell?.fileAddress(path)
  return <img className={styles.icon} src={address} alt="" onError={fail} />
}
