import axios, { AxiosError, type AxiosResponse } from 'axios'
import type { Logger } from '@shared/logger'
import { uuid } from '@shared/registry'
import { maskSecrets } from '@shared/maskSecrets'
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
}

type Method = 'get' | 'post' | 'put' | 'delete'

const isOneOf = (codes: readonly string[], code: string) => codes.includes(code)

export const isTokenInvalidCode = (code: string) => isOneOf(GatewayErrorCode.userTokenInvalid, code)

/** One client for all requests to the gateway: it signs them, unwraps the replies and reacts to bad tokens. */
export function createGatewayClient({ baseUrl, session, logger, showMessage }: GatewayTools): GatewayClient {
  const request = (method: Method) =>
    async function <Data>(path: string, data?: object | null, options: GatewayRequestOptions = {}): Promise<Data> {
      const traceId = uuid()
      logger.info(
        '[HTTP REQUEST]:',
        path,
        method,
        maskSecrets(method === 'get' ? data : undefined),
        ` traceId:${traceId}`,
      )
      try {
        const response = await axios.request<GatewayResponse<Data>>({
          ...options,
          method,
          url: baseUrl + path,
          [method === 'get' ? 'params' : 'data']: { ...data },
          timeout: 30_000,
          withCredentials: true,
          headers: { ...ownHeaders(traceId), ...options.headers },
        })
        return readReply(path, method, response, options)
      } catch (error) {
        if (error instanceof AxiosError) reportFailure(path, method, error)
        throw error
      }
    }

  const ownHeaders = (traceId: string) => ({
    'x-auth-token': session.userToken() ?? '',
    'x-device-token': session.deviceToken(),
    'x-trace-id': traceId,
    'x-auth-ip': session.ipAddress(),
  })

  function readReply<Data>(
    path: string,
    method: Method,
    { status, statusText, data: reply }: AxiosResponse<GatewayResponse<Data>>,
    { toast = true, noCheckToken = false }: GatewayRequestOptions,
  ): Data {
    if (status !== 200) {
      showMessage({ msg: '请求失败' })
      logger.error('[HTTP REQUEST ERROR]:', path, method, ` code:${status}`, ` msg:${statusText}`)
      throw undefined
    }
    const { code, message, data } = reply
    if (code === GatewayErrorCode.success) {
      logger.info('[HTTP REQUEST SUCCESS]:', path, method, maskSecrets(reply))
      return data
    }

    logger.error('[HTTP REQUEST ERROR]:', path, method, ` code:${code}`, ` message:${message}`)
    if (code === GatewayErrorCode.deviceNotRegistered) throw new Error('该设备还没注册成功')
    if (isOneOf(GatewayErrorCode.deviceTokenExpired, code)) {
      session.refreshDeviceToken()
      throw new Error('该设备TOKEN已经过期')
    }
    const isSignedOut = isTokenInvalidCode(code) && !noCheckToken
    const text = isSignedOut ? 'token失效, 请重新登录' : message
    if (toast) showMessage({ msg: text })
    if (isSignedOut) session.logout(toast ? text : undefined)
    throw reply
  }

  function reportFailure(path: string, method: Method, error: AxiosError<Partial<GatewayResponse>>) {
    const reply = error.response?.data
    logger.error('[HTTP REQUEST ERROR]:', path, method, ` code:${reply?.code}`, ` message:${reply?.message}`)
    const isTimeout = error.code === AxiosError.ECONNABORTED || error.code === AxiosError.ETIMEDOUT
    if (!error.response && !isTimeout && session.isLoginMode()) showMessage({ msg: '网络异常，请检查网络' })
    else if (reply?.message) showMessage({ msg: '请求失败' })
  }

  return { get: request('get'), post: request('post'), put: request('put'), delete: request('delete') }
}
