import { Button } from '../../ui-kit/button/Button'
import { useCloseRequest } from '../closeRequests'
import { CssDragArea } from './CssDragArea'
import { useCurrentWindow } from './useCurrentWindow'
import { WindowFrame } from './WindowFrame'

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
