import { coursewareRequest, type CoursewareCall } from './coursewareRequest'

/** The service could not be reached, or failed itself. */
export class NetworkError extends Error {
  constructor(cause: unknown) {
    super('Network error', { cause })
  }
}

const formHeaders = { 'Content-Type': 'application/x-www-form-urlencoded' }

/** Gives the data of a successful answer. */
export async function requestData<Data>(call: CoursewareCall): Promise<Data> {
  const reply = await coursewareRequest<Data>({ ...call, headers: { ...formHeaders, ...call.headers } }).catch(
    (error: unknown) => {
      throw new NetworkError(error)
    },
  )
  if (reply.error_code)
    throw new Error(`The courseware service refused ${call.url}: ${reply.message}`, { cause: reply })
  return reply.data!
}
