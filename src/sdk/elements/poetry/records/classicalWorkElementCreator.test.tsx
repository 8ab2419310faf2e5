/*
 * Checks the records built for verse, for prose and for a page that has its lines already. The
 * sources are plain objects, and the slide size is mocked, so the expected widths and heights
 * follow from the formulas in poemSizes.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { testKernel } from '../../../testing/testKernel'
import { buildClassicalWorkRecord, type PoemSource } from './classicalWorkElementCreator'
import type { PoemEditorName } from './PoemRecord'

// A slide of 1280 by 720 allows lines of min(1280 - 260, 1020) = 1020 and a page of 1240 by 600 +
// 50 = 650.
beforeEach(() => {
  testKernel()
  vi.spyOn(serviceAccessor.slideService, 'getSize').mockReturnValue({ width: 1280, height: 720 })
})
afterEach(() => vi.restoreAllMocks())

const textsOf = (work: PoemSource, list: PoemEditorName) =>
  buildClassicalWorkRecord(work)[list].map(({ richText }) => richText.text)

const verse: PoemSource = { kind: 'shi', content: '一 二\n三\n四\n五', translation: '甲\r\n乙' }

test('each line of a poem has a translation beside it', () => {
  // Whitespace within a line of verse is dropped.
  expect(textsOf(verse, 'editors')).toEqual(['一二', '三', '四', '五'])
  for (const list of ['translationExpandEditors', 'translationPackUpEditors'] as const)
    expect(textsOf(verse, list)).toEqual(['甲', '乙', '暂无翻译', '暂无翻译'])
})

test('prose is indented and takes the whole width', () => {
  const prose: PoemSource = { kind: 'wen', content: 'a\n\nb\n\nc' }
  // Only the first blank line is joined away, so this content gives four lines, one of them just
  // the indent.
  expect(textsOf(prose, 'editors')).toEqual(['    a', '    b', '    ', '    c'])
  expect(buildClassicalWorkRecord(prose).editors.map(({ editorWidth }) => editorWidth)).toEqual([
    1020, 1020, 1020, 1020,
  ])
})

test('a page fills its slide, and takes the first skin for an unknown one', () => {
  expect(buildClassicalWorkRecord({ ...verse, backgroundId: 'unknown' })).toMatchObject({
    x: 20,
    y: 0,
    width: 1240,
    height: 650,
    isLocked: true,
    themeBrush: { color: '#781222' },
    backgroundId: '6679C2C90E7D420CA068319D1B93E4A0',
  })
})

test('the lines of a stored page stay as they are, but fit the slide', () => {
  const [line] = buildClassicalWorkRecord(verse).editors
  const maskData = [{ _type: 'MaskDataSaveInfo', startOffset: 0, length: 1 } as const]
  // 5000 is more than the slide has room for, so the width falls to 1020 while the mask survives.
  const stored = { ...verse, editors: [{ ...line, maskData, editorWidth: 5000 }] }
  expect(buildClassicalWorkRecord(stored).editors).toEqual([{ ...line, maskData, editorWidth: 1020 }])
})
