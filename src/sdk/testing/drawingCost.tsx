import { flushSync } from 'react-dom'
import { createRoot, type Root } from 'react-dom/client'
import { ElementWrapper } from '../core/element-view/ElementWrapper'
import { containerHOC as ElementContainer } from '../kernel/container/containerHOC'
import { costUntilFrame } from './frameCost'

const ROUNDS = 9

/**
 * Ms that the page works until the elements are drawn, all at once. The floor is what the browser alone needs for the
 * same markup.
 */
export async function drawingCost(ids: readonly string[]): Promise<{ figure: number; floor: number }> {
  const page = document.body.appendChild(document.createElement('div'))
  let root: Root | undefined
  const clear = () => {
    root?.unmount()
    root = createRoot(page)
  }
  const draw = () =>
    flushSync(() => root!.render(ids.map((id) => <ElementContainer key={id} id={id} innerHOC={ElementWrapper} />)))
  const figure = await costUntilFrame(ROUNDS, draw, clear)
  const markup = page.innerHTML
  root!.unmount()
  const insert = () => (page.innerHTML = markup)
  const floor = await costUntilFrame(ROUNDS, insert, () => page.replaceChildren())
  page.remove()
  return { figure, floor }
}
