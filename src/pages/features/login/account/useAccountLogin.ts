import axios from 'axios'
import { md5 } from 'js-md5'
import { useEffect, useRef, useState } from 'react'
import { AppEnvConfig } from '@pages/gateway'
import { showMessage } from '@pages/ui-kit'
import type { CaptchaHandle, CaptchaResult } from './SlideCaptcha'

export enum AccountLoginCode {
  success = 200,
  captchaEmpty = 40002,
  captchaError = 40003,
  accountError = 40101,
  passwordError = 40102,
  serverError = 50000,
}

/** The form rests while it waits. */
const limitMs = 30_000
const slowMs = 5000

interface AuthReply {
  statusCode: AccountLoginCode
  data?: { token: string } | null
}

interface CaptchaRequest {
  onSuccess?: () => void
  onReady?: () => void
}

/** Signs in by name and password, with a captcha once the account service asks for one. */
export function useAccountLogin({ appCode }: { appCode: string }) {
  const [captchaRequest, setCaptchaRequest] = useState<CaptchaRequest>()
  const widget = useRef<CaptchaHandle>(null)
  const passedCaptcha = useRef<CaptchaResult>()
  const [leaving] = useState(() => new AbortController())
  // Whoever goes on without an account is not to be signed in by a late answer.
  useEffect(() => () => leaving.abort(), [leaving])

  /** Fails only when the service gives no answer. */
  async function accountLogin({ username, password }: { username: string; password: string }) {
    const slow = setTimeout(() => showMessage({ msg: '网络响应较慢，请稍候', top: 48 }), slowMs)
    const { data: result } = await axios
      .post<AuthReply>(
        `${AppEnvConfig.servers.default.url}/webos/server/dravo-account/api/v1/auth`,
        { username, password: md5(password), captcha: passedCaptcha.current },
        { headers: { 'x-auth-app': appCode }, timeout: limitMs, signal: leaving.signal },
      )
      .finally(() => clearTimeout(slow))
    // The sign-in page of a Wi-Fi knows nothing of the password.
    if (typeof result?.statusCode !== 'number') throw new Error('Something else than the account service has answered.')
    return {
      isSuccess: result.statusCode === AccountLoginCode.success,
      isAccountError: result.statusCode === AccountLoginCode.accountError,
      isPasswordError: result.statusCode === AccountLoginCode.passwordError,
      userInfo: result.data,
      result,
    }
  }

  return {
    accountLogin,
    isNeedCaptcha: captchaRequest !== undefined,
    showCaptcha: (request: CaptchaRequest = {}) => setCaptchaRequest(request),
    resetCaptcha: () => widget.current?.reset(),
    /** For the widget, which the form draws while `isNeedCaptcha`. */
    captchaProps: {
      ref: widget,
      onReady() {
        widget.current?.verify()
        captchaRequest?.onReady?.()
      },
      onSuccess(result: CaptchaResult) {
        passedCaptcha.current = result
        setCaptchaRequest(undefined)
        captchaRequest?.onSuccess?.()
      },
    },
  }
}
