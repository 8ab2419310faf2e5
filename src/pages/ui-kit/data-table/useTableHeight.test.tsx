import { expect, test, vi } from 'vitest'
import { draw } from '../testing/draw'
import { useTableHeight } from './useTableHeight'

function Table() {
  const { tableHeight, tableWidth, setContainer } = useTableHeight(20)
  return (
    <div ref={setContainer}>
      {tableHeight} {tableWidth}
    </div>
  )
}

test('a table fills its container, also after the window has changed its size', async () => {
  const height = vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(500)
  const { host } = draw(<Table />)
  await vi.waitFor(() => expect(host.textContent).toBe('440 auto'))
  height.mockReturnValue(300)
  window.dispatchEvent(new Event('resize'))
  expect(host.textContent).toBe('440 676px')
  await vi.waitFor(() => expect(host.textContent).toBe('240 auto'))
  height.mockRestore()
})
