/*
 * Drives the whole wizard in a real browser, because caret, focus and keys can't be judged from
 * the row functions alone. `openSecondStep` fills in the first step, chooses the kind and goes on
 * to the text; the tests then write there and compare the fields with `written`.
 */
import { createRoot, type Root } from 'react-dom/client'
import { afterEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { testKernel } from '../../../testing/testKernel'
import { PoemCreationWizard } from './PoemCreationWizard'

let root: Root
// Takes the fields away, so that the next test's search by label doesn't meet those of this one.
afterEach(() => root.unmount())

async function openSecondStep(kind: '诗' | '其他文体') {
  testKernel()
  const holder = document.createElement('div')
  document.body.append(holder)
  root = createRoot(holder)
  root.render(<PoemCreationWizard title="题" isInserting={false} onBack={() => {}} onInsert={() => {}} />)
  await page.getByLabelText('作者').fill('我')
  await page.getByLabelText('朝代').click()
  await userEvent.keyboard('{Enter}')
  await page.getByText(kind, { exact: true }).click()
  await page.getByText('填写正文', { exact: true }).click()
}

/** What stands in the fields, row by row. */
const written = () =>
  [...document.querySelectorAll('.written .row')].map((row) =>
    [...row.querySelectorAll<HTMLInputElement>('[data-written]')].map(({ value }) => value).join(' '),
  )

test('Enter leads from half to half and from row to row, and closes what was written', async () => {
  await openSecondStep('诗')
  await page.getByLabelText('第1行上句').click()
  for (const text of ['一', '二', '三', '四', '五', '六']) {
    await userEvent.fill(document.activeElement!, text)
    await userEvent.keyboard('{Enter}')
  }
  // Focusing the third row added a fourth, and Enter after 六 focused that one and added a fifth.
  // An empty verse row reads as a single space, between two empty halves.
  expect(written()).toEqual(['一， 二。', '三， 四。', '五， 六。', ' ', ' '])
  expect(document.activeElement!.ariaLabel).toBe('第4行上句')
})

test('Backspace at the start of a paragraph joins it with the one above', async () => {
  await openSecondStep('其他文体')
  await page.getByLabelText('第1段').fill('一')
  await page.getByLabelText('第2段').fill('二')
  await userEvent.keyboard('{Home}{Backspace}')
  // 一 got its full stop when the second field was focused; 二 was joined before its field was left.
  // Joining leaves two rows, and `removeRow` fills them up to three.
  expect(written()).toEqual(['一。二', '', ''])
  await userEvent.fill(document.activeElement!, 'abc')
  expect(document.querySelector('[role=alert]')!.textContent).toBe('请输入中文字符')
})
