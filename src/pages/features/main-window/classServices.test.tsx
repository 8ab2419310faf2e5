import { expect, onTestFinished, test, vi } from 'vitest'
import { draw } from '@pages/ui-kit/testing/draw'
import { classServices } from './classServices'
import { useClassServices } from './useClassServices'

function Page() {
  useClassServices()
  return null
}

test('the services of a class start with the page, unless it is gone by then', async () => {
  const start = vi.spyOn(classServices, 'start').mockReturnValue()
  const stop = vi.spyOn(classServices, 'stop').mockReturnValue()
  onTestFinished(() => [start, stop].forEach((spy) => spy.mockRestore()))
  draw(<Page />).redraw(null)
  draw(<Page />)
  await vi.waitFor(() => expect(start).toHaveBeenCalled())
  expect(start).toHaveBeenCalledOnce()
})
