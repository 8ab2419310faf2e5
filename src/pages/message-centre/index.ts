export { MsSDK, type MsSDKOptions } from './client/MsSDK'
export { CloseReason, ConnectReason, type Reason } from './connection/reasons'
export type { NetBase } from './connection/NetBase'
export {
  type ChatMessage,
  ImEvent,
  ImMessageType,
  type Notice,
  type TextRoomCommand,
  type TextSingleCommand,
} from './controllers/imEvents'
export { ImNotifyType } from './request/ImNotifyType'
export type { CallContext, ImError, OperationArgument } from './request/types'
