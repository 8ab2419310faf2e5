/*
 * Drives the import page through its real components, with the gateway and the parser mocked. A
 * test types a title, picks a file and then plays the parser itself by calling finish, the handler
 * the page has registered. The page text and the store show what came of it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ExamParseCommands, ParsedExamQuestion } from '@shared/channels/examParse'
import { ExamParseClient } from '@pages/channels'
import { GatewayClient } from '@pages/gateway'
import { Confirm } from '@pages/ui-kit'
import { click, draw } from '@pages/ui-kit/testing/draw'
import { examQuestionStore } from '../paper/examQuestionStore'
import { Create } from './Create'
import { pickWordFile } from './pickWordFile'

// Case counts in the extension, and a name without a dot has none. The empty list passes because
// toEqual treats an undefined file like a missing one.
for (const [names, result] of [
  [['a.docx'], { file: { name: 'a.docx' } }],
  [['a.DOCX'], { fault: '格式错误' }],
  [['docx'], { fault: '格式错误' }],
  [['a.docx', 'b.docx'], { fault: '单次只允许上传一个考试文件' }],
  [[], {}],
] as const) {
  test(`[${names}] picked: ${JSON.stringify(result)}`, () => {
    expect(pickWordFile(names.map((name) => ({ name })))).toEqual(result)
  })
}

const page = () => document.body.textContent
const shows = (text: string) => vi.waitFor(() => expect(page()).toContain(text))

let finish: Parameters<ExamParseCommands['onParseFinish']>[0]
beforeEach(() => {
  vi.spyOn(GatewayClient, 'get').mockResolvedValue([])
  vi.spyOn(ExamParseClient, 'start').mockResolvedValue()
  vi.spyOn(ExamParseClient, 'stop').mockResolvedValue()
  vi.spyOn(ExamParseClient, 'onParseFinish').mockImplementation((handler) => {
    finish = handler
    return () => {}
  })
})
afterEach(() => void vi.restoreAllMocks())

const question: ParsedExamQuestion = {
  number: '1',
  quesBody: '3 × 7 = ?',
  optionDtos: [{ option: 'A', optionBody: '21' }],
  correctAnswerArray: ['A'],
  quesScore: 5,
  quesTypeText: '',
  quesType: 1,
}

function typeTitle(text: string) {
  const input = document.querySelector<HTMLInputElement>('input:not([type=file])')!
  // React overrides the value setter on the element itself. Going through the prototype's setter
  // keeps React from noting the new value, so it takes the event below for a real change.
  Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!.call(input, text)
  input.dispatchEvent(new Event('input', { bubbles: true }))
}

async function pick(path: string) {
  const input = document.querySelector<HTMLInputElement>('input[type=file]')!
  // The files of an input can't be filled by script, so a property on the element hides them;
  // being configurable, it can be defined again by a second pick.
  Object.defineProperty(input, 'files', { value: [{ name: path.slice(1), path }], configurable: true })
  input.dispatchEvent(new Event('change', { bubbles: true }))
  await shows('文件解析中，请稍后')
  await vi.waitFor(() => expect(ExamParseClient.start).toHaveBeenLastCalledWith(path))
}

test('a Word file that could not be read can be replaced by one with questions', async () => {
  const { redraw } = draw(<Create />)
  click(document.querySelector('input[type=file]')!.previousElementSibling!)
  await shows('请先输入考试的标题')

  typeTitle('期中小测')
  await pick('/empty.docx')
  finish(null, [])
  await shows('解析错误没有找到试题')
  click('重新上传')
  await pick('/paper.docx')
  finish(null, [question])
  await shows('成功识别1题')
  await shows('1、3 × 7 = ?A.21')

  // The edit lives in the store, so it has to outlast the page that is taken down next.
  examQuestionStore.get().updateQuestionTitle(examQuestionStore.get().questions[0].quesUid, '3 × 8 = ?')
  // Its class ended elsewhere, and the next one has begun.
  redraw(null)
  redraw(<Create />)
  await shows('期中小测')
  await shows('1、3 × 8 = ?A.21')
  click('返回')
  await shows('放弃修改？')
  click('放 弃')
  await shows('批量导入习题')
})

test('only a paper that is still open leads to the list once it is saved', async () => {
  let finishSave = () => {}
  const post = vi.spyOn(GatewayClient, 'post').mockResolvedValue(null)
  // The first save hangs until finishSave is called; later ones succeed at once.
  post.mockReturnValueOnce(new Promise<void>((resolve) => (finishSave = resolve)))
  const ask = vi.spyOn(Confirm, 'info').mockReturnValue({ destroy() {}, update() {} })
  const open = (title: string) =>
    examQuestionStore.set({ importModalVisible: true, examsBaseInfo: { title, questions: [question] } })
  open('期中小测')
  draw(<Create />)
  await shows('成功识别1题')
  click('保 存')
  // Another paper takes the place of the one still being saved.
  open('期末小测')
  finishSave()
  // The click is repeated until a second request goes out, as the first save may still be ending.
  await vi.waitFor(() => {
    click('保 存')
    expect(post).toHaveBeenCalledTimes(2)
  })
  await vi.waitFor(() => expect(examQuestionStore.get().importModalVisible).toBe(false))
  // Two saves succeeded, but the first paper was no longer open, so only the second asks.
  expect(ask).toHaveBeenCalledOnce()
})
