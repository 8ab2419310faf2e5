import { omit } from 'lodash-es'
import type { LoginCommands, QrCode, QrStatus } from '@shared/channels/login'
import type { MervikCommands } from '@shared/channels/mervik'
import type { LoginRecord, LoginWayProps } from '../loginWay'

export enum QrCodeStatus {
  loading = -1,
  valid = 0,
  error = 1,
  success = 2,
  out_data = 3,
}

/** What the teacher sees. A code that can't be used says why, and what to do. */
export interface QrView {
  status: QrCodeStatus
  data?: QrCode
  message?: string
  oprText?: string
}

const fetchFailed: QrView = { status: QrCodeStatus.error, message: '二维码拉取失败', oprText: '请重新点击' }
const expired = { message: '二维码已过期', oprText: '请重新点击' }

/** Counted from each answer, so that a slow service is asked less often. */
const pollGapMs = 1000

interface QrLoginTools extends LoginWayProps {
  login: Pick<LoginCommands, 'getQrCode' | 'checkQrCode' | 'confirmStatus'>
  mervik: Pick<MervikCommands, 'push'>
  onChange: (change: QrView) => void
}

/** Fetches a QR code and follows what the phone does with it, from `open` to `close`. */
export function createQrLogin({ login, mervik, oriSys, onSuccess, onChange }: QrLoginTools) {
  let isOpen = false
  let timer: ReturnType<typeof setTimeout> | undefined

  async function signIn(origin: 'wx' | 'vx', userInfo: LoginRecord) {
    onChange({ status: QrCodeStatus.success })
    mervik.push('teaching_mode', { login_tea_pre: 'A', login_tea_origin: origin })
    const isSignedIn = await onSuccess(userInfo.token, userInfo)
    // A code serves only once.
    if (!isSignedIn && isOpen) void fetchCode()
  }

  /** Asks once; `answer` says what the phone has done and whether to ask again. */
  async function poll(
    ask: (qrKey: string) => Promise<QrStatus>,
    qrKey: string,
    answer: (status: QrStatus) => 'wait' | void,
  ) {
    if (!isOpen) return
    try {
      const status = await ask(qrKey)
      if (answer(status) === 'wait' && isOpen) timer = setTimeout(() => void poll(ask, qrKey, answer), pollGapMs)
    } catch {
      onChange(fetchFailed)
    }
  }

  const followScan = (qrKey: string) =>
    poll(login.checkQrCode, qrKey, (status) => {
      const { statusCode } = status
      if (statusCode === 200) return 'wait'
      if (statusCode === 201) void followConfirmation(qrKey)
      else if (statusCode === 202) void signIn('wx', omit(status, 'statusCode', 'message') as LoginRecord)
      else onChange(statusCode === 300 ? { status: QrCodeStatus.out_data, ...expired } : fetchFailed)
    })

  const followConfirmation = (qrKey: string) =>
    poll(login.confirmStatus, qrKey, ({ statusCode, token }) => {
      if (statusCode === 300) return 'wait'
      if (statusCode === 200) void signIn('vx', { token })
      else onChange(statusCode === 501 ? { status: QrCodeStatus.error, ...expired } : fetchFailed)
    })

  async function fetchCode() {
    clearTimeout(timer)
    onChange({ status: QrCodeStatus.loading })
    try {
      const data = await login.getQrCode(oriSys)
      onChange({ status: QrCodeStatus.valid, data })
      void followScan(data.qrKey)
    } catch {
      onChange(fetchFailed)
    }
  }

  return {
    fetchCode,
    open() {
      isOpen = true
      void fetchCode()
    },
    /** An answer that is on its way still counts: the teacher may just have confirmed. */
    close() {
      isOpen = false
      clearTimeout(timer)
    },
  }
}
