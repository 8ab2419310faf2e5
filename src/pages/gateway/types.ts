/** Envelope of every reply of the gateway. */
export interface GatewayResponse<Data = unknown> {
  /** Six digits; "000000" is success. */
  code: string
  message: string
  data: Data
}

/** The codes that the client itself acts on. Callers find all others on the envelope that they are rejected with. */
export const GatewayErrorCode = {
  success: '000000',
  deviceNotRegistered: '030001',
  deviceTokenExpired: ['000601', '000602'],
  userTokenInvalid: ['000005', '010005', '010006'],
} as const

export interface GatewayRequestOptions {
  /** false: say nothing about error codes. Failures of the network are told all the same. */
  toast?: boolean
  /** Nobody waits for the answer: a failure is only logged. */
  isBackground?: boolean
  /** What the reply's data has to be; anything else is a failure. A list may be missing when it is empty. */
  expects?: 'list' | 'record' | 'text' | 'boolean'
  /** An invalid user token is an ordinary error: nobody is signed out. */
  noCheckToken?: boolean
  headers?: Record<string, string>
  /** For whom can go on without the answer. */
  limitMs?: number
}

type GatewayRequest = <Data = unknown>(
  path: string,
  data?: object | null,
  options?: GatewayRequestOptions,
) => Promise<Data>

/** Asks the cloud. Each request gives the reply's `data`. */
export interface GatewayClient {
  /** `data` travels as query parameters, elsewhere as the body. */
  get: GatewayRequest
  post: GatewayRequest
  put: GatewayRequest
  delete: GatewayRequest
}

/** What the client needs to know of the signed-in teacher and of this computer, and whom it tells about bad tokens. */
export interface GatewaySession {
  userToken(): string | undefined
  /** Tells later whether the same teacher is still signed in, whose token may have changed. */
  followTeacher(): () => boolean
  deviceToken(): string | undefined
  ipAddress(): string | undefined
  isLoginMode(): boolean
  /** Resolves when a new device token is there, or can't be had. */
  refreshDeviceToken(): Promise<void>
  /** The user token is no longer valid. Without `reason` the teacher isn't told. */
  logout(reason?: string): void
}
