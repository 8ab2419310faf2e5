/*
 * Follows an open paper from loading through edits to saving, with the real store and a mocked
 * gateway. The helper question builds a loaded question, open puts it in the store, and first,
 * optionUid and answers read the state back. The tests share one store, so it is cleared after
 * each of them.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { scoreNotRead } from '@shared/channels/examParse'
import { GatewayClient } from '@pages/gateway'
import { click, draw, find } from '@pages/ui-kit/testing/draw'
import type { LoadedQuestion, StoredQuestion } from './examQuestion'
import { examQuestionStore } from './examQuestionStore'
import { ExamEditModal } from '../editor/ExamEditModal'
import { saveExamPaper } from './saveExamPaper'
import { toQuestionDtos } from './toQuestionDtos'
import { toOptionTextAnswers } from './toOptionTextAnswers'

/**
 * Used for its actions only. Its data is a snapshot from before the tests, so assertions read the
 * store again.
 */
const store = examQuestionStore.get()

/**
 * Letters are given by position, for up to four options; more overrides any field.
 */
const question = (bodies: string[], correctAnswerArray: string[], more: object = {}): LoadedQuestion => ({
  number: '1',
  quesBody: '题',
  optionDtos: bodies.map((optionBody, index) => ({ option: 'ABCD'[index], optionBody })),
  correctAnswerArray,
  quesScore: 5,
  quesTypeText: '',
  quesType: 1,
  ...more,
})

function open(...questions: LoadedQuestion[]) {
  examQuestionStore.set({ examsBaseInfo: { title: '小测', questions } })
  store.init(questions)
}

/**
 * Looks the question up at each call, so that it shows the state after the latest edit.
 */
const first = () => examQuestionStore.get().questions[0]
const optionUid = (letter: string) => first().optionDtos.find(({ option }) => option === letter)!.optionUid
const tick = (letter: string, checked = true) =>
  store.updateQuestionOptionChecked(first().quesUid, optionUid(letter), checked)
const answers = () => [first().correctAnswerArray.join(''), first().quesType]

afterEach(() => {
  store.clear()
  vi.restoreAllMocks()
})

// Several rows have more than one fault and fix which is named: a missing text comes before
// missing options, and an invalid score before an empty option. A score of 0 is valid.
for (const [fault, faulty, text] of [
  ['nothing but a score', question([], [], { quesBody: '' }), '题目内容缺失'],
  ['no options', question([], ['A']), '题目选项缺失'],
  ['no right option', question(['x'], []), '题目正确选项缺失'],
  ['an empty option', question(['x', ''], ['A']), '题目选项内容缺失'],
  ['an empty option and no valid score', question([''], ['A'], { quesScore: NaN }), '题目分值缺失'],
  ['nothing wrong, and no score given', question(['x'], ['A'], { quesScore: 0 }), ''],
] as const) {
  test(`a question with ${fault} is marked "${text}"`, () => {
    open(faulty)
    expect([first().checkErrorText, first().checkSuccess]).toEqual([text, !text])
  })
}

test('a doubtful question is right once the teacher has compared it', () => {
  open(question(['x'], ['A'], { doubt: '缺少第 2 题' }))
  expect(first().checkErrorText).toBe('待核对')
  // Dropping the doubt also runs the check again, because the question was marked.
  store.settleDoubt(first().quesUid)
  expect(first()).toMatchObject({ checkSuccess: true, checkErrorText: '' })
})

test('a typed score settles the doubt about the score, and no other', () => {
  // The score doubt is dropped only if it is the whole text. Joined with another one it stays, and
  // so does the mark.
  for (const [doubt, checkErrorText] of [
    [scoreNotRead, ''],
    [`缺少第 2 题；${scoreNotRead}`, '待核对'],
  ]) {
    open(question(['x'], ['A'], { quesScore: 0, doubt }))
    store.updateQuestionScore(first().quesUid, 5)
    expect(first()).toMatchObject({ quesScore: 5, checkErrorText })
  }
})

test('the text of a Word document stays text: <br> is no line break', () => {
  open(question(['<br>', 'a < b'], ['A'], { quesBody: '#include <iostream> &lt;' }))
  expect(first()).toMatchObject({ quesContent: '#include <iostream> &lt;', checkSuccess: true })
  const [sent] = toQuestionDtos(examQuestionStore.get().questions)
  // The text would lose its tag-like part if read as HTML, so each & and < in it is escaped, and
  // the typed &lt; becomes &amp;lt;.
  expect(sent.quesBody).toBe('#include &lt;iostream> &amp;lt;')
  // A "<" before a space opens no tag, so the second option reads the same as HTML and is left as
  // it is.
  expect(sent.optionDtos.map(({ optionBody }) => optionBody)).toEqual(['&lt;br>', 'a < b'])
})

test('right options follow their letters when another option is deleted', () => {
  open(question(['x', 'y', 'z'], ['A', 'C']))
  store.deleteQuestionOption(first().quesUid, optionUid('A'))
  // With A gone, y moves from B to A and z from C to B. The right answer C therefore becomes B,
  // and the deleted A leaves no answer behind.
  expect(first().optionDtos.map(({ option, optionBody }) => option + optionBody)).toEqual(['Ay', 'Bz'])
  expect(answers()).toEqual(['B', 1])
  store.addQuestionOption(first().quesUid)
  expect(first().optionDtos.at(-1)).toMatchObject({ option: 'C', optionsContent: '' })
})

test('ticked options make a choice single or multiple; true or false has one answer', () => {
  open(question(['x', 'y'], []))
  tick('B')
  // Ticked after B, yet listed before it: answers follow the order of the options.
  tick('A')
  expect(answers()).toEqual(['AB', 2])
  tick('B', false)
  expect(answers()).toEqual(['A', 1])

  open(question(['对', '错'], ['A'], { quesType: 3 }))
  // Ticking B replaces A instead of joining it, and the type stays 3.
  tick('B')
  expect(answers()).toEqual(['B', 3])
})

test('a stored paper is replaced by what the teacher made of it', async () => {
  const post = vi.spyOn(GatewayClient, 'post').mockResolvedValue(undefined)
  // Stored answers name options by uid, in JSON; one of these uids belongs to no option.
  const stored: StoredQuestion[] = [
    {
      quesType: 2,
      quesBody: '<p>a < b > <b>c</b><img src="p"></p>',
      quesScore: 2,
      correctAnswer: '["2","gone","1"]',
      optionDtos: [
        { optionUid: '1', option: 'A', optionBody: '<i>i</i>' },
        { optionUid: '2', option: 'B', optionBody: '<p></p>' },
      ],
    },
  ]
  open(...toOptionTextAnswers(stored))
  // The uid marks the paper as a stored one, which saving has to replace. The braces of void
  // matter as little as its result: the draft is changed in place.
  examQuestionStore.set(({ examsBaseInfo }) => void (examsBaseInfo!.paperUid = 'old'))
  // Uids 2 and 1 become B and A in their stored order, and the unknown one drops out.
  expect(first()).toMatchObject({ quesContent: 'a < b > c', correctAnswerArray: ['B', 'A'] })
  // The old text "a < b > c" differs from its third character on. The new words go into the first
  // text node, and the c in the bold part is removed, which leaves an empty b element before the
  // picture. The $& has to arrive as plain text, not as a replacement pattern.
  store.updateQuestionTitle(first().quesUid, 'a > $&')
  store.updateQuestionOptionContent(first().quesUid, optionUid('A'), 'x')
  // This body has no text node to change, so the new text is put before the empty paragraph.
  store.updateQuestionOptionContent(first().quesUid, optionUid('B'), 'y')

  // The second call starts while the first is under way; it reports no success and sends nothing.
  const twice = await Promise.all([saveExamPaper(), saveExamPaper()])
  expect(twice).toEqual([{ success: true }, { success: false }])
  expect(post.mock.calls).toEqual([
    [
      expect.stringMatching(/exam\/v1\/paper$/),
      {
        needRemovePaperUid: 'old',
        savePaperReqDto: {
          paperName: '小测',
          questionDtos: [
            {
              quesType: 2,
              quesBody: '<p>a &gt; $&amp;<b></b><img src="p"></p>',
              quesScore: 2,
              correctAnswer: '["B","A"]',
              optionDtos: [
                { option: 'A', optionBody: '<i>x</i>' },
                { option: 'B', optionBody: 'y<p></p>' },
              ],
            },
          ],
        },
      },
    ],
  ])
})

test('a paper with a faulty question, or with none, is not sent', async () => {
  const post = vi.spyOn(GatewayClient, 'post')
  open(question(['x'], ['A']))
  // The question was right until now, so the edit itself sets no mark; the attempt to save does.
  store.updateQuestionScore(first().quesUid, NaN)
  expect(await saveExamPaper()).toEqual({ success: false })
  expect(first().checkErrorText).toBe('题目分值缺失')
  store.updateQuestionScore(first().quesUid, 5)
  // Once marked, a question is checked at each edit, so the mark goes without another save.
  expect(first().checkSuccess).toBe(true)
  store.deleteQuestion(first().quesUid)
  // A check with every() passes on an empty list, so a paper without questions needs a refusal of
  // its own.
  expect(await saveExamPaper()).toEqual({ success: false })
  expect(post).not.toHaveBeenCalled()
})

test('a paper that was changed is closed only once the teacher agrees', async () => {
  const isOpen = () => examQuestionStore.get().editAndPreviewModalVisible
  async function openEditor() {
    // Drops the edits of the earlier round, which would otherwise count as changes.
    store.clear()
    const examsBaseInfo = { title: '小测', questions: [question(['x', 'y'], ['A'])] }
    examQuestionStore.set({ examsBaseInfo, editAndPreviewModalVisible: true })
    draw(<ExamEditModal />)
    await vi.waitFor(() => expect(document.body.textContent).toContain('成功识别1题'))
  }
  await openEditor()
  click('关闭')
  expect(isOpen(), 'nothing was changed').toBe(false)

  await openEditor()
  store.updateQuestionTitle(first().quesUid, '新的题目')
  await vi.waitFor(() => expect(document.body.textContent).toContain('新的题目'))
  click('关闭')
  // Repeated until the dialog with this button has appeared.
  await vi.waitFor(() => click('放 弃'))
  expect(isOpen()).toBe(false)
})

test('a slow save takes no later work with it', async () => {
  let finish = () => {}
  // Keeps the request pending until the test calls finish.
  vi.spyOn(GatewayClient, 'post').mockReturnValue(new Promise<void>((resolve) => (finish = resolve)))
  const openPaper = (paperUid: string) => {
    const examsBaseInfo = { title: paperUid, paperUid, questions: [question(['x', 'y'], ['A'])] }
    examQuestionStore.set({ examsBaseInfo, editAndPreviewModalVisible: true })
  }
  openPaper('p-1')
  draw(<ExamEditModal />)
  await vi.waitFor(() => expect(document.body.textContent).toContain('成功识别1题'))
  click('保 存')
  // While the request runs, the part with the save button takes no input.
  expect(find('保 存').closest('[inert]')).not.toBeNull()

  // Closing still works during the save, and another paper is opened before it ends.
  click('关闭')
  openPaper('p-2')
  finish()
  await vi.waitFor(() => expect(document.body.textContent).toContain('保存成功'))
  // The end of the first save must not close or clear the paper opened since.
  expect(examQuestionStore.get().examsBaseInfo?.paperUid).toBe('p-2')
})
