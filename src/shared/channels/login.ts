import type { ChannelContract } from './channelContract'

export interface QrCode {
  /** The text to draw. */
  url: string
  qrKey: string
}

export interface QrStatus {
  statusCode?: number
  message?: string
  /** Empty until the login is confirmed. */
  token: string
  [userField: string]: unknown
}

export interface LoginCommands {
  getQrCode(originSystem?: string): Promise<QrCode>
  checkQrCode(qrKey: string): Promise<QrStatus>
  confirmStatus(qrKey: string): Promise<QrStatus>
  exchangeToken(
    ticket: string,
  ): Promise<{ statusCode: number; message?: string; token?: string; [field: string]: unknown }>
  /** Base address of the account service. */
  bindUrl(address: string): void
}

export const loginChannel: ChannelContract<LoginCommands> = {
  name: 'Login',
  commands: {
    getQrCode: 'invoke',
    checkQrCode: 'invoke',
    confirmStatus: 'invoke',
    exchangeToken: 'invoke',
    bindUrl: 'call',
  },
}
