/*
 * Checks in a real browser that the finished transfers grow page by page as the list is scrolled,
 * and cope with a shorter answer from the cloud. Layout matters here, as the virtual list needs a
 * box of fixed height to scroll in.
 */
import { MemoryRouter } from 'react-router'
import { expect, onTestFinished, test, vi } from 'vitest'
import { FileOpenClient } from '@pages/channels'
import { FileItemType, transferRecordsStore, TransferTab, TransferType } from '@pages/files'
import { GatewayClient } from '@pages/gateway'
import { click, draw } from '@pages/ui-kit/testing/draw'
import { ThemeProvider } from '@pages/ui-kit/theme/ThemeProvider'
import { fetchResource } from '../records/cloudRecords'
import { Transfer } from './Transfer'

/**
 * Height of a row in pixels, from which the test works out when a page has been laid out.
 */
const rowPx = 48

const finished = (count: number) =>
  Array.from({ length: count }, (_, index) => ({
    transferRecordUid: `${index}`,
    fileItemUid: `${index}`,
    fileName: `${index}.txt`,
    fileSize: '5',
    itemType: FileItemType.file,
    transferType: TransferType.upload,
  }))

test('more finished transfers appear at the end of those shown', async () => {
  // With pages of 30, 75 records show as 30, then 60, then 75, so the last page is a partial one.
  const get = vi.spyOn(GatewayClient, 'get').mockResolvedValue(finished(75))
  const exist = vi.spyOn(FileOpenClient, 'batchExistSync').mockResolvedValue([])
  onTestFinished(() => [get, exist].forEach((spy) => spy.mockRestore()))
  transferRecordsStore.set({ currentTab: TransferTab.finishRecord })
  draw(
    <ThemeProvider>
      <MemoryRouter>
        <div style={{ height: 400 }}>
          <Transfer />
        </div>
      </MemoryRouter>
    </ThemeProvider>,
  )
  const box = await vi.waitUntil(() => document.querySelector('.ant-table-row input'))
  // One row has to be ticked, because the text awaited below counts the selected rows among those
  // shown.
  click(box)
  const showsOf = (count: number) =>
    vi.waitFor(() => expect(document.body.textContent).toContain(`已选择（1/${count}）`))
  async function scrollToEnd(count: number) {
    const list = document.querySelector('.ant-table-tbody-virtual-holder')!
    // Waits until the list is tall enough, 30 * 48 = 1440 pixels for the first page; scrolling
    // earlier would stop at an end that is about to move.
    await vi.waitUntil(() => list.scrollHeight >= count * rowPx)
    list.scrollTo(0, list.scrollHeight)
  }

  await showsOf(30)
  await scrollToEnd(30)
  await showsOf(60)
  await scrollToEnd(60)
  await showsOf(75)
  // 40 is below the 75 shown, so the count falls back to 30, and the next page is capped at 40
  // rather than 60.
  get.mockResolvedValue(finished(40))
  await fetchResource()
  await showsOf(40)
})
