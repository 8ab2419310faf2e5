/*
 * Plays the owner of the strip: `openStrip` draws it with a list of ids, clicks turn or close a
 * notice, and `update` redraws it with the next list. A click to close only calls the mock, so the
 * notice stays until `update` leaves it out.
 */
import { expect, test, vi } from 'vitest'
import { click, draw, find } from '@pages/ui-kit/testing/draw'
import { NoticeCarousel } from './NoticeCarousel'

const notice = (id: string, noClosed = false) => ({ id, message: `notice ${id}`, noClosed })

function openStrip(...ids: string[]) {
  const onClose = vi.fn()
  const strip = (shown: string[]) => (
    <NoticeCarousel data={shown.map((id) => notice(id, id === 'x'))} onClose={onClose} />
  )
  const { host, redraw } = draw(strip(ids))
  return { onClose, shown: () => host.textContent, update: (...next: string[]) => redraw(strip(next)) }
}

test('the strip turns from one notice to the next, and goes with the last', () => {
  const { shown, update, onClose } = openStrip('a', 'b', 'c')
  click('下一条')
  expect(shown()).toBe('notice b')
  click('关闭')
  expect(onClose).toHaveBeenCalledWith(notice('b'))
  update('a', 'c')
  expect(shown()).toBe('notice a')
  update('c')
  expect(shown()).toBe('notice c')
  expect(() => find('下一条')).toThrow()
  update()
  expect(shown()).toBe('')
})

test('a new notice comes first, and some can not be closed', () => {
  const { shown, update } = openStrip('a', 'b')
  click('下一条')
  update('x', 'a', 'b')
  expect(shown()).toBe('notice x')
  expect(() => find('关闭')).toThrow()
  // c takes the place of x, so the list stays three long and the position stays 0; d then makes it
  // longer.
  update('c', 'a', 'b')
  update('d', 'c', 'a', 'b')
  expect(shown()).toBe('notice d')
})
