/*
 * Brings questions from the question bank onto the slide, picked by the user on the bank's page or
 * handed over by the host, and tells hosts the address of that page.
 */
import { insertQuestions, type BankQuestion } from '../../elements/question-card/bank/insertQuestions'
import { openQuestionBank, questionBankUrl } from '../../elements/question-card/bank/openQuestionBank'
import { injectable, type ServiceId } from '../../kernel/di/container'

export const IEditQuestionBank: ServiceId<V2EditQuestionBankAdapter> = Symbol('IEditQuestionBank')

@injectable()
export class V2EditQuestionBankAdapter {
  open() {
    openQuestionBank()
  }

  /** Adds all questions, or none when one of them fails. */
  add({ questions }: { questions: BankQuestion[] }) {
    return insertQuestions(questions)
  }

  getVelloraxUrl() {
    return { velloraxUrl: questionBankUrl() }
  }
}
