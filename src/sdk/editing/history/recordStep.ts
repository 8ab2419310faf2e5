import { orvuDepsContainer } from '../../kernel/di/container'
import { IHistoryService } from '../../kernel/ids/IHistoryService'

/**
 * Makes everything that `action` changes one undo step, or part of the step that is being recorded already. The step
 * ends whatever happens: an open one would take in all later gestures of the user. So `action` must not wait for
 * anything.
 */
export function recordStep<Result>(action: () => Result extends PromiseLike<unknown> ? never : Result): Result {
  const history = orvuDepsContainer.get(IHistoryService)
  if (history.getIsRecording()) return action()
  history.startRecord()
  try {
    return action()
  } finally {
    history.endRecord()
  }
}
