import type { CoursewareError } from '../../kernel/ids/IStorageService'
import { codedError } from '../../package/coursewareErrors'
import { HttpStatusError, type CoursewareServiceReply } from './coursewareRequest'

type ErrorMaker = (cause: unknown) => CoursewareError

/** Waits for a reply of the courseware service. Whatever stands against it becomes one error, made by `createError`. */
export async function requestStep<Data>(
  request: Promise<CoursewareServiceReply<Data>>,
  createError: ErrorMaker,
  accepted: readonly number[] = [],
): Promise<CoursewareServiceReply<Data>> {
  let reply: CoursewareServiceReply<Data>
  try {
    reply = await request
  } catch (error) {
    throw createError(error instanceof HttpStatusError ? codedError(error.status, error.statusText) : error)
  }
  const { error_code, message = '' } = reply
  if (error_code && !accepted.includes(error_code)) throw createError(codedError(error_code, message))
  return reply
}
