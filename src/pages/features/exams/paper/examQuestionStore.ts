/*
 * Keeps the paper that is open in the editor in memory, together with the edits made to it.
 * Loading turns questions into editable, checked ones and keeps the same list twice, so that a
 * later change can be told by comparing the two. Changes within a question go through edit, and
 * those to an option through editOption, which builds on it; both find their target by uid.
 * Deleting a question or clearing the paper sets the state directly.
 */
import { nanoid } from 'nanoid'
import { scoreNotRead } from '@shared/channels/examParse'
import { bindStore, draftMiddleware, MemoryStorage } from '@pages/stores'
import { replaceBodyText, toBody } from './bodyText'
import { checkExamQuestion, checkExamQuestions } from './checkExamQuestions'
import {
  type ExamOption,
  type ExamPaperBase,
  type ExamQuestion,
  ExamQuestionType,
  type LoadedQuestion,
} from './examQuestion'
import { toEditableQuestions } from './toEditableQuestions'

interface ExamQuestionState {
  questions: ExamQuestion[]
  /** The same list until the teacher changes something. */
  openedQuestions: ExamQuestion[]
  examsBaseInfo: ExamPaperBase | null
  /** The dialog that makes a paper from a Word file. */
  importModalVisible: boolean
  /** The dialog of a stored paper. */
  editAndPreviewModalVisible: boolean
}

interface ExamQuestionActions {
  init(questions?: LoadedQuestion[]): void
  clear(): void
  deleteQuestion(quesUid: string): void
  updateQuestionTitle(quesUid: string, text: string): void
  updateQuestionOptionContent(quesUid: string, optionUid: string, text: string): void
  /**
   * Stores the letters as given and leaves the type alone, so callers pass them in ascending
   * order.
   */
  updateQuestionCorrectAnswer(quesUid: string, letters: string[]): void
  updateQuestionScore(quesUid: string, score: number): void
  addQuestionOption(quesUid: string, text?: string): void
  /** The options after it move up by one letter. */
  deleteQuestionOption(quesUid: string, optionUid: string): void
  updateQuestionOptionChecked(quesUid: string, optionUid: string, checked: boolean): void
  /** The teacher has compared the question with the document. */
  settleDoubt(quesUid: string): void
}

/**
 * Index 0 gives A and 2 gives C; the letters last for 26 options.
 */
const letterAt = (index: number) => String.fromCharCode('A'.charCodeAt(0) + index)

/**
 * Both fields share one new array, so an empty store counts as unchanged. The flags of the two
 * dialogs are not part of it, and clearing leaves them as they are.
 */
function nothingOpen() {
  const questions: ExamQuestion[] = []
  return { questions, openedQuestions: questions, examsBaseInfo: null }
}

/** The paper that is open in the editor. */
export const examQuestionStore = bindStore<ExamQuestionState & ExamQuestionActions>(
  new MemoryStorage(),
  draftMiddleware((store) => {
    // Changes one question in the draft. An unknown uid changes nothing.
    function edit(quesUid: string, change: (question: ExamQuestion) => void) {
      store.set(({ questions }) => {
        const question = questions.find((one) => one.quesUid === quesUid)
        if (!question) return
        change(question)
        // A mark goes as soon as the question is right, and comes when the paper is saved.
        if (!question.checkSuccess) Object.assign(question, checkExamQuestion(question))
      })
    }
    function editOption(quesUid: string, uid: string, change: (option: ExamOption, question: ExamQuestion) => void) {
      edit(quesUid, (question) => {
        const option = question.optionDtos.find(({ optionUid }) => optionUid === uid)
        if (option) change(option, question)
      })
    }

    return {
      ...nothingOpen(),
      importModalVisible: false,
      editAndPreviewModalVisible: false,

      init(loaded = []) {
        const questions = checkExamQuestions(toEditableQuestions(loaded)).data
        // An edit replaces only the first of these, after which they are no longer the same list.
        store.set({ questions, openedQuestions: questions })
      },
      clear: () => store.set(nothingOpen()),
      deleteQuestion: (quesUid) =>
        store.set(({ questions }) => ({ questions: questions.filter((question) => question.quesUid !== quesUid) })),
      updateQuestionTitle: (quesUid, text) =>
        edit(quesUid, (question) => {
          // Body and text must change together: the body is what keeps the markup, while the check
          // reads the text.
          question.quesBody = replaceBodyText(question.quesBody, text)
          question.quesContent = text
        }),
      updateQuestionOptionContent: (quesUid, optionUid, text) =>
        editOption(quesUid, optionUid, (option) => {
          option.optionBody = replaceBodyText(option.optionBody, text)
          option.optionsContent = text
        }),
      updateQuestionCorrectAnswer: (quesUid, letters) =>
        edit(quesUid, (question) => void (question.correctAnswerArray = letters)),
      updateQuestionScore: (quesUid, score) =>
        edit(quesUid, (question) => {
          // NaN is let in here; the check reports it as a missing score.
          question.quesScore = score
          // A valid score answers only this doubt. A text that also names other doubts is not
          // equal and stays.
          if (Number.isInteger(score) && question.doubt === scoreNotRead) delete question.doubt
        }),
      addQuestionOption: (quesUid, text = '') =>
        edit(quesUid, ({ optionDtos }) => {
          // The next free letter, as letters always follow positions: after A and B comes C.
          const option = letterAt(optionDtos.length)
          optionDtos.push({ optionUid: nanoid(), option, optionBody: toBody(text), optionsContent: text })
        }),
      deleteQuestionOption: (quesUid, optionUid) =>
        editOption(quesUid, optionUid, (deleted, question) => {
          const kept = question.optionDtos.filter((option) => option !== deleted)
          // Has to be read before the letters change. With A to D, right answers B and D, and C
          // deleted, this gives false, true, true for A, B and D. D then becomes C, and the
          // answers become B and C.
          const isRight = kept.map(({ option }) => question.correctAnswerArray.includes(option))
          question.optionDtos = kept.map((option, index) => ({ ...option, option: letterAt(index) }))
          question.correctAnswerArray = question.optionDtos.map(({ option }) => option).filter((_, at) => isRight[at])
        }),
      updateQuestionOptionChecked: (quesUid, optionUid, checked) =>
        editOption(quesUid, optionUid, ({ option }, question) => {
          // True or false has at most one answer: a tick replaces the other one, and taking it
          // away leaves none.
          if (question.quesType === ExamQuestionType.trueOrfalse) {
            question.correctAnswerArray = checked ? [option] : []
            return
          }
          // Built from the options rather than by appending, which keeps the letters ascending:
          // ticking B beside A and C gives A, B, C.
          question.correctAnswerArray = question.optionDtos
            .map((one) => one.option)
            .filter((letter) => (letter === option ? checked : question.correctAnswerArray.includes(letter)))
          // The type follows the number of ticks; none or one makes it a single choice.
          const isMultiple = question.correctAnswerArray.length > 1
          question.quesType = isMultiple ? ExamQuestionType.mult : ExamQuestionType.single
        }),
      settleDoubt: (quesUid) => edit(quesUid, (question) => void delete question.doubt),
    }
  }),
)
