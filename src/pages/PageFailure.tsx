import { Button } from './ui-kit/button/Button'
import { useCloseRequest } from './window-system/closeRequests'
import { CssDragArea } from './window-system/frame/CssDragArea'
import { useCurrentWindow } from './window-system/frame/useCurrentWindow'
import { WindowFrame } from './window-system/frame/WindowFrame'

/** Stands in for a page that can't be drawn. Its window still gets its size, so that the user sees what happened. */
export function PageFailure() {
  const { currentWindow } = useCurrentWindow()
  useCloseRequest(() => currentWindow?.close())
  return (
    <WindowFrame>
      <CssDragArea className="page-failure">
        <p>页面出错了，请重新加载</p>
        <Button type="primary" className="noDrag" onClick={() => location.reload()}>
          重新加载
        </Button>
      </CssDragArea>
    </WindowFrame>
  )
}
