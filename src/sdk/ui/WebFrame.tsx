import { webAddress } from '@shared/judgeAddress'
import { Button } from 'antd'
import { forwardRef, useEffect, useMemo, useState, type IframeHTMLAttributes } from 'react'
import { OfflineIcon } from './icons'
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
export const WebFrame = forwardRef<HTMLIFrameElement, WebFrameProps>(({ address, title, ...frame }, ref) => {
  const url = useMemo(() => webAddress(address), [address])
  const { isMissing, tryAgain } = useServerOf(url)
  if (url && !isMissing) return <iframe {...frame} ref={ref} title={title} src={url} />
  return (
    <SdkThemeProvider>
      <div className="orvu-web-frame-failure" role="alert">
        <OfflineIcon width={48} height={48} />
        {url ? '无法连接服务器，请在网络通畅的情况下重试' : '这个页面的地址无效，无法打开'}
        {url && <Button onClick={tryAgain}>重新连接</Button>}
      </div>
    </SdkThemeProvider>
  )
})

const ANSWER_WITHIN_MS = 20_000

/** What proxies answer in place of a server that isn't there. */
const isFromProxy = ({ status }: Response) => status >= 502 && status <= 504

/** A frame doesn't tell its page from the browser's error page, so the server is asked as well. */
function useServerOf(url: string | undefined) {
  const [isMissing, setMissing] = useState(false)
  const [attempt, setAttempt] = useState(0)
  useEffect(() => {
    if (!url) return undefined
    const asking = new AbortController()
    const timer = setTimeout(() => asking.abort(), ANSWER_WITHIN_MS)
    let isCurrent = true
    fetch(url, { method: 'HEAD', mode: 'no-cors', credentials: 'omit', cache: 'no-store', signal: asking.signal })
      .then(isFromProxy, () => true)
      .then((isGone) => isCurrent && setMissing(isGone))
    return () => {
      isCurrent = false
      clearTimeout(timer)
      asking.abort()
    }
  }, [url, attempt])
  const tryAgain = () => {
    setMissing(false)
    setAttempt(attempt + 1)
  }
  return { isMissing, tryAgain }
}
