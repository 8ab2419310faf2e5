import { webAddress } from '@shared/judgeAddress'
import { Button } from 'antd'
import { forwardRef, useCallback, useEffect, useImperativeHandle, useMemo, useRef, useState } from 'react'
import type { IframeHTMLAttributes, ReactNode, RefObject } from 'react'
import { CrossIcon, OfflineIcon } from './icons'
import { SdkThemeProvider } from './SdkThemeProvider'
import './WebFrame.css'

interface WebFrameProps extends Omit<IframeHTMLAttributes<HTMLIFrameElement>, 'src'> {
  /** As it came from a courseware or a service. */
  address: string | undefined
}

/**
 * Shows a page of the web within this one. Anything else, such as a script as an address, is not opened. Where there is
 * no page to see, a sentence says why.
 */
export const WebFrame = forwardRef<HTMLIFrameElement, WebFrameProps>(({ address, title, onLoad, ...frame }, ref) => {
  const url = useMemo(() => webAddress(address), [address])
  const [isOffline, setOffline] = useState(() => !navigator.onLine)
  const [attempt, setAttempt] = useState(0)
  const element = useRef<HTMLIFrameElement>(null)
  useImperativeHandle(ref, () => element.current!)
  const { isDoubtful, noteLoaded, trust } = useDoubt(isOffline ? undefined : url, attempt, element)
  const tryAgain = () => {
    setOffline(!navigator.onLine)
    setAttempt(attempt + 1)
  }
  const reconnect = <Button onClick={tryAgain}>重新连接</Button>

  if (!url || isOffline)
    return (
      <SdkThemeProvider>
        <div className="orvu-web-frame-failure" role="alert">
          <OfflineIcon width={48} height={48} />
          {url ? '无法连接服务器，请在网络通畅的情况下重试' : '这个页面的地址无效，无法打开'}
          {url && reconnect}
        </div>
      </SdkThemeProvider>
    )
  return (
    <>
      <iframe
        {...frame}
        key={attempt}
        ref={element}
        title={title}
        src={url}
        onLoad={(event) => {
          noteLoaded()
          onLoad?.(event)
        }}
      />
      {isDoubtful && (
        <SdkThemeProvider>
          <Doubt key={attempt} reconnect={reconnect} onClose={trust} />
        </SdkThemeProvider>
      )}
    </>
  )
})

/** Long enough to read. */
const NOTE_LASTS_MS = 10_000

/** The page may well work, so soon only the button is left, in a corner. */
function Doubt({ reconnect, onClose }: { reconnect: ReactNode; onClose: () => void }) {
  const [isRead, setRead] = useState(false)
  useEffect(() => {
    const timer = setTimeout(setRead, NOTE_LASTS_MS, true)
    return () => clearTimeout(timer)
  }, [])

  if (isRead) return <div className="orvu-web-frame-retry">{reconnect}</div>
  return (
    <div className="orvu-web-frame-doubt" role="alert">
      页面没有显示？可能无法连接服务器，请在网络通畅的情况下重试
      {reconnect}
      <Button type="text" aria-label="关闭" icon={<CrossIcon width={20} height={20} />} onClick={onClose} />
    </div>
  )
}

const LOADS_WITHIN_MS = 20_000

/** What proxies answer in place of a server that isn't there. */
const isFromProxy = ({ status }: Response) => status >= 502 && status <= 504

/**
 * A frame doesn't tell its page from the browser's error page, so the server is asked as well. Servers may refuse that
 * question and still show their page, which may also work long before all of it has loaded. So the frame stays, and the
 * doubt ends for good when its page says anything or is used.
 */
function useDoubt(url: string | undefined, attempt: number, frame: RefObject<HTMLIFrameElement | null>) {
  const [isDoubtful, setDoubtful] = useState(false)
  const isRefused = useRef(false)
  const asking = useRef<AbortController>(undefined)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)

  const trust = useCallback(() => {
    asking.current?.abort()
    clearTimeout(timer.current)
    setDoubtful((isRefused.current = false))
  }, [])

  useEffect(() => {
    if (!url) return undefined
    const { signal } = (asking.current = new AbortController())
    const doubt = () => {
      if (!signal.aborted) setDoubtful((isRefused.current = true))
    }
    const hear = ({ source }: MessageEvent) => source && source === frame.current?.contentWindow && trust()
    // The focus goes into the frame with the first press there.
    const notice = () => document.activeElement === frame.current && trust()
    timer.current = setTimeout(setDoubtful, LOADS_WITHIN_MS, true)
    window.addEventListener('message', hear)
    window.addEventListener('blur', notice)
    fetch(url, { method: 'HEAD', mode: 'no-cors', credentials: 'omit', cache: 'no-store', signal }).then(
      (answer) => isFromProxy(answer) && doubt(),
      doubt,
    )
    return () => {
      window.removeEventListener('message', hear)
      window.removeEventListener('blur', notice)
      trust()
    }
  }, [url, attempt, frame, trust])

  const noteLoaded = () => {
    clearTimeout(timer.current)
    setDoubtful(isRefused.current)
  }
  return { isDoubtful, noteLoaded, trust }
}
