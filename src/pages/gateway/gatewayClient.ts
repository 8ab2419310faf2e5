import axios, { AxiosError } from 'axios'
import type { Logger } from '@shared/logger'
import { uuid } from '@shared/registry'
import { maskSecrets } from '@shared/maskSecrets'
import { isEnvelope, readData, UnreadableReply } from './gatewayReply'
import {
  GatewayErrorCode,
  type GatewayClient,
  type GatewayRequestOptions,
  type GatewayResponse,
  type GatewaySession,
} from './types'

export interface GatewayTools {
  baseUrl: string
  session: GatewaySession
  logger: Pick<Logger, 'info' | 'error'>
  showMessage(message: { msg: string }): void
  /** After so long without an answer the teacher hears that it is still awaited. */
  slowMs?: number
}

type Method = 'get' | 'post' | 'put' | 'delete'

const limitMs = 30_000

const isOneOf = (codes: readonly string[], code: string) => codes.includes(code)

export const isTokenInvalidCode = (code: string) => isOneOf(GatewayErrorCode.userTokenInvalid, code)

/**
 * One client for all requests to the gateway: it signs them, unwraps the replies and reacts to bad tokens. It tells the
 * teacher of every failure, so callers only decide how to go on.
 */
export function createGatewayClient(tools: GatewayTools): GatewayClient {
  const { baseUrl, session, logger, showMessage, slowMs = 5000 } = tools

  const request = (method: Method) =>
    async function <Data>(path: string, data?: object | null, options: GatewayRequestOptions = {}): Promise<Data> {
      const tell = (msg: string) => {
        if (!options.isBackground) showMessage({ msg })
      }
      // Also while the teacher signs in.
      const slow = setTimeout(() => session.userToken() && tell('网络响应较慢，请稍候'), slowMs)
      const isSameTeacher = session.followTeacher()
      const sentToken = session.userToken()
      try {
        let reply = await sendWithFreshToken(method, path, data, options)
        if (isTokenInvalidCode(reply.code) && !options.noCheckToken) {
          // What comes late for a teacher who has left signs nobody else out.
          if (!isSameTeacher()) throw reply
          // The account service may have renewed the token meanwhile.
          if (session.userToken() !== sentToken) reply = await sendWithFreshToken(method, path, data, options)
        }
        if (reply.code === GatewayErrorCode.success) return readData<Data>(reply, options.expects)
        throw refuse(reply, options, tell)
      } catch (error) {
        logFailure(method, path, error)
        const text = describeTransportFailure(error)
        if (text) tell(text)
        throw error
      } finally {
        clearTimeout(slow)
      }
    }

  /** A device token may expire at any time; the request that finds out is sent again with a new one. */
  async function sendWithFreshToken(...request: Parameters<typeof send>): Promise<GatewayResponse> {
    const sentToken = session.deviceToken()
    const reply = await send(...request)
    if (!isOneOf(GatewayErrorCode.deviceTokenExpired, reply.code)) return reply
    if (session.deviceToken() === sentToken) await session.refreshDeviceToken()
    return session.deviceToken() === sentToken ? reply : send(...request)
  }

  async function send(method: Method, path: string, data: object | null | undefined, options: GatewayRequestOptions) {
    const traceId = uuid()
    const query = method === 'get' ? data : undefined
    logger.info('[HTTP REQUEST]:', path, method, maskSecrets(query), ` traceId:${traceId}`)
    const { data: reply } = await axios.request<unknown>({
      ...options,
      method,
      url: baseUrl + path,
      [method === 'get' ? 'params' : 'data']: { ...data },
      timeout: options.limitMs ?? limitMs,
      withCredentials: true,
      headers: { ...ownHeaders(traceId), ...options.headers },
    })
    if (!isEnvelope(reply)) throw new UnreadableReply()
    if (reply.code === GatewayErrorCode.success) {
      logger.info('[HTTP REQUEST SUCCESS]:', path, method, maskSecrets(reply))
    }
    return reply
  }

  const ownHeaders = (traceId: string) => ({
    'x-auth-token': session.userToken() ?? '',
    'x-device-token': session.deviceToken(),
    'x-trace-id': traceId,
    'x-auth-ip': session.ipAddress(),
  })

  /** Acts on a reply with an error code, and gives what the caller is rejected with. */
  function refuse(reply: GatewayResponse, options: GatewayRequestOptions, tell: (msg: string) => void) {
    const { toast = true, noCheckToken = false } = options
    const { code, message } = reply
    const deviceFault = describeDeviceFault(code)
    const isSignedOut = isTokenInvalidCode(code) && !noCheckToken
    const text = deviceFault ?? (isSignedOut ? 'token失效, 请重新登录' : message || '请求失败')
    if (toast) tell(text)
    if (isSignedOut) session.logout(toast ? text : undefined)
    return deviceFault ? new Error(deviceFault) : reply
  }

  function logFailure(method: Method, path: string, error: unknown) {
    const reply = error instanceof AxiosError ? error.response?.data : undefined
    const { code, message } = (isEnvelope(reply) ? reply : error) as Partial<GatewayResponse>
    logger.error('[HTTP REQUEST ERROR]:', path, method, ` code:${code}`, ` message:${message}`)
  }

  /** Without login the cloud isn't needed, and classrooms without any network are common. */
  function describeTransportFailure(error: unknown): string | undefined {
    if (error instanceof AxiosError) {
      const { response, code } = error
      const isTimeout = code === AxiosError.ECONNABORTED || code === AxiosError.ETIMEDOUT
      if (response) return session.isLoginMode() || response.data?.message ? '请求失败' : undefined
      if (session.isLoginMode()) return isTimeout ? '连接超时，请稍后重试' : '网络异常，请检查网络'
    } else if (error instanceof UnreadableReply && session.isLoginMode()) return error.message
  }

  return { get: request('get'), post: request('post'), put: request('put'), delete: request('delete') }
}

function describeDeviceFault(code: string): string | undefined {
  if (code === GatewayErrorCode.deviceNotRegistered) return '该设备还没注册成功'
  if (isOneOf(GatewayErrorCode.deviceTokenExpired, code)) return '该设备TOKEN已经过期'
}
