import { createHash, randomUUID } from 'node:crypto'
import { Reply, type Routes } from '../frame/routes'
import { teacher, teachers, unit } from '../school'
import type { Sessions } from './sessions'

/** What the phone has done with a QR code so far, as both polls of the client report it. */
const qrStates = {
  waiting: { check: 200, confirm: 300, message: '等待扫码' },
  scanned: { check: 201, confirm: 300, message: '已扫码' },
  /** Confirmed in the app after scanning there. */
  confirmed: { check: 201, confirm: 200, message: '登录成功' },
  /** Scanned and confirmed in one go, without the app. */
  signedIn: { check: 202, confirm: 200, message: '登录成功' },
  expired: { check: 300, confirm: 501, message: '二维码已过期' },
}

interface QrCode {
  state: keyof typeof qrStates
  /** Of the sign-in that it has led to. */
  token?: string
}

const md5 = (text: string) => createHash('md5').update(text).digest('hex')

const userOf = ({ uid, username, nickname, realName, phone, photoUrl }: typeof teacher) => ({
  uid,
  username,
  nickname,
  realName,
  phone,
  photoUrl,
  unitId: unit.unitId,
  unitName: unit.unitName,
})

/** The account service: QR codes, passwords and the teacher's record. Its replies have no common envelope. */
export function accountRoutes(sessions: Sessions): Routes {
  const codes = new Map<string, QrCode>()

  const pollCode = (qrKey: string, poll: 'check' | 'confirm') => {
    const code: QrCode = codes.get(qrKey) ?? { state: 'expired' }
    const { message, [poll]: statusCode } = qrStates[code.state]
    const isDone = poll === 'check' ? statusCode === 202 : statusCode === 200
    if (!isDone) return { data: { statusCode, message } }
    code.token ??= sessions.signIn()
    return { data: { statusCode, message, ...userOf(teacher), token: code.token } }
  }

  return {
    'GET /scan/qrcode': ({ origin }) => {
      const qrkey = randomUUID()
      codes.set(qrkey, { state: 'waiting' })
      return { data: `${origin}/scan/confirm?qrkey=${qrkey}`, qrkey }
    },
    'GET /scan/pcCheckQrcode': ({ query }) => pollCode(query.qrKey, 'check'),
    'GET /scan/confirmStatus': ({ query }) => pollCode(query.qrKey, 'confirm'),

    /** Plays the phone; without a key it holds the newest code. */
    'POST /control/qr': ({ body: { qrKey = [...codes.keys()].at(-1), state } }) => {
      if (!codes.has(qrKey) || !(state in qrStates)) return new Reply(400, `states: ${Object.keys(qrStates)}`)
      codes.set(qrKey, { state })
      return {}
    },

    'POST /webos/server/dravo-account/api/v1/auth': ({ body }) => {
      const named = teachers.find(({ username, phone }) => [username, phone].includes(body?.username))
      if (!named) return { statusCode: 40101, message: '账号不存在', data: null }
      if (body.password !== md5(named.password)) return { statusCode: 40102, message: '密码错误', data: null }
      return { statusCode: 200, message: 'success', data: { token: sessions.signIn(named) } }
    },
    'GET /dravo-account/api/v1/auth/:token/all': ({ params: { token } }) => {
      const owner = sessions.teacherOf({ 'x-auth-token': token })
      return owner
        ? { statusCode: 200, message: 'success', data: { token, user: userOf(owner) } }
        : { statusCode: 40105, message: '登录已失效', data: null }
    },

    'GET /api/v2/cas/exchangeToken': ({ query }) =>
      query.ticket ? { statusCode: 200, token: sessions.signIn() } : { statusCode: 400, message: '缺少登录凭证' },
    'GET /api/v2/cas/userInfo': ({ headers }) => {
      const owner = sessions.teacherOf({ 'x-auth-token': headers['x-token'] })
      return owner ? { data: userOf(owner) } : { statusCode: 40105, message: '登录已失效' }
    },
  }
}
