/** A request as the message centre gets it. */
export interface RtmqData {
  traceid: string
  topic: string
  data: Uint8Array
}

export interface ImError {
  code: number
  message: string
}

/** Where a result, a message or a failure comes from. */
export interface CallContext {
  traceid: string
  topic: string
  /** Milliseconds since the epoch. */
  time?: number
  method?: string
  /** What a push carries. */
  data?: unknown
}

/** What the user of an operation hears of it. Nothing is thrown. */
export interface OperationHandlers<Result = any> {
  onSuccess?(result: Result, context: CallContext): void
  /** Without a context when the request was never sent. */
  onFail?(error: ImError, context?: CallContext): void
  onTimeout?(error: ImError, context: CallContext): void
}

/** An operation's record and who hears of its end. */
export interface OperationArgument<
  Data extends object = Record<string, any>,
  Result = any,
> extends OperationHandlers<Result> {
  data?: Data
}

export interface CallRequest extends OperationHandlers {
  rtmqData: RtmqData
  /** Nobody waits for the reply. */
  async?: boolean
}
