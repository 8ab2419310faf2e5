export interface Reason {
  code: number
  message: string
  /** Of the login that the message centre refused. */
  traceid?: string
}

/** Why the link closed. A refused login has the message centre's own reason. */
export const CloseReason = {
  userClose: { code: 0, message: '断开连接' },
  connectTimeout: { code: -10000, message: '连接超时' },
  reconnectFail: { code: -10001, message: '重新连接失败' },
  heartbeatFail: { code: -10002, message: '连接异常' },
  websocketError: { code: -10003, message: '连接websocket地址出错' },
  unknow: { code: -10004, message: '未知原因' },
} as const satisfies Record<string, Reason>

export const ConnectReason = {
  userConnect: { code: 0, message: '成功连接' },
  reconnect: { code: 0, message: '重新连接成功' },
} as const satisfies Record<string, Reason>
