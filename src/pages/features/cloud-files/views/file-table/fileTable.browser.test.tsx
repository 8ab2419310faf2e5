/*
 * Checks in a real browser that `FileTable` draws only a few of 2000 rows, and that it scrolls
 * back when `showsFirst` becomes true. The highest number of rows is kept over the whole run, so a
 * moment in which all of them were drawn would fail the test as well.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { draw } from '@pages/ui-kit/testing/draw'
import { FileTable } from './FileTable'

const files = Array.from({ length: 2000 }, (_, index) => ({ uid: String(index) }))
const table = (showsFirst: boolean) => (
  <div style={{ display: 'flex', flexDirection: 'column', height: 400 }}>
    <FileTable dataSource={files} showsFirst={showsFirst} columns={[{ title: '文件名', dataIndex: 'uid' }]} />
  </div>
)
/**
 * Whole texts are compared, so '10' doesn't count as '0'.
 */
const rows = () => [...document.querySelectorAll('.ant-table-row')].map(({ textContent }) => textContent)

test('a long list never draws more than the rows in sight, and goes back to the first when asked', async () => {
  let drawn = 0
  const count = () => (drawn = Math.max(drawn, rows().length))
  const observer = new MutationObserver(count)
  // Must begin before the table is drawn, or the first draw would go uncounted.
  observer.observe(document.body, { childList: true, subtree: true })
  onTestFinished(() => observer.disconnect())
  const { host, redraw } = draw(table(false))
  // Waits for real rows first, since an empty table would also stay below the limit.
  await vi.waitFor(() => expect(rows()).toContain('5'))
  expect(drawn).toBeLessThan(30)

  const wheel = new WheelEvent('wheel', { deltaY: 5000, bubbles: true, cancelable: true })
  host.querySelector('.ant-table-tbody-virtual-holder')!.dispatchEvent(wheel)
  // The first row has to be gone, or the last check would pass without any scrolling back.
  await vi.waitFor(() => expect(rows()).not.toContain('0'))
  redraw(table(true))
  await vi.waitFor(() => expect(rows()).toContain('0'))
})
