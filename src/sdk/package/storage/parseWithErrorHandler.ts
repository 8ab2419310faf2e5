import { createOpenError, isCoursewareError } from '../coursewareErrors'

/** Whatever a parser throws becomes an error of the category "Parse". */
export function parseWithErrorHandler<Result>(step: () => Result): Result {
  try {
    return step()
  } catch (error) {
    throw isCoursewareError(error) ? error : createOpenError('Parse', error)
  }
}
