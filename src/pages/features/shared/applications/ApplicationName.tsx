import { Tooltip } from 'antd'
import { useEffect, useRef, useState } from 'react'
import { HighlightText, ToolIcon } from '@pages/ui-kit'
import { judgeAddress } from '@shared/judgeAddress'
import { isOwnPath } from '@shared/studentApplications'
import styles from './ApplicationPicker.module.css'

interface ApplicationNameProps {
  name: string
  icoPath?: string | null
  path?: string
  searchText?: string
}

/** Icon and name of an application. */
export const ApplicationName = ({ name, icoPath, path, searchText }: ApplicationNameProps) => (
  <>
    <ApplicationIcon key={icoPath} place={icoPath} />
    <Tooltip title={path ? `${name}（${path}）` : name} mouseEnterDelay={0.5}>
      <span className={styles.name}>
        <HighlightText text={name} searchText={searchText} />
      </span>
    </Tooltip>
  </>
)

/** Student devices name their icons: pictures of the web, or files that the classroom service has brought here. */
function iconAddress(place: string): string | undefined {
  const { kind, href } = judgeAddress(place)
  if (kind === 'web' || kind === 'media') return href
  return isOwnPath(place) ? window.__shell?.fileAddress(place) : undefined
}

/** An icon may still be on its way to this computer. */
const retryMs = 200

/** A file of a student's device can't be read here, and then the common icon stands in. */
function ApplicationIcon({ place }: { place?: string | null }) {
  const [state, setState] = useState<'shown' | 'missing' | 'shownAgain' | 'broken'>('shown')
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])

  function fail() {
    if (state === 'shownAgain') return setState('broken')
    setState('missing')
    timer.current = setTimeout(() => setState('shownAgain'), retryMs)
  }
  const address = place && iconAddress(place)
  if (!address || state === 'missing' || state === 'broken') {
    return <ToolIcon name="app-window" className={styles.icon} />
  }
  return <img className={styles.icon} src={address} alt="" onError={fail} />
}
