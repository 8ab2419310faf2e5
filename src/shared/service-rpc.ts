/** `code` of a reply that succeeded. */
export const SUCCESS_CODE = '000000'

/** What the desktop process sends to the classroom service and to the storage driver. */
export interface ServiceRpcRequest<Param = unknown> {
  method: string
  /** `null` where the method takes none. */
  param: Param
  /** Comes back in the reply. */
  messageId: string
  /** For the service's own logs. */
  traceId: string
}

export interface ServiceRpcReply<Data = unknown> {
  messageId: string
  code: string
  data?: Data
  /** The failure text when `code` is not "000000". */
  message?: string
}

/** A message that the service sends unasked. IoT pulls carry ids, which their answer repeats. */
export interface ServiceRpcPush<Param = unknown> {
  method: string
  param: Param
  messageId?: string
  traceId?: string
}

/** Every frame on the socket is the JSON text of one of these. */
export type ServiceRpcMessage = ServiceRpcRequest | ServiceRpcReply | ServiceRpcPush
