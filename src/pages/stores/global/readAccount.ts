import axios from 'axios'
import type { UserInfo } from '@pages/classroom'
import { AppName } from '@shared/window-keys'

interface AccountReply {
  statusCode: number
  message: string
  data: {
    token: string
    user: Omit<UserInfo, 'token' | 'userId' | 'userName'> & { uid: string; username: string }
  }
}

export class AccountError extends Error {
  constructor(
    message: string,
    readonly statusCode: number,
  ) {
    super(message)
  }

  /** The token doesn't open the account any more. */
  get isTokenInvalid() {
    return this.statusCode === 40105
  }
}

/** The teacher's account. The address holds the token, so neither it nor the client's own error may be logged. */
export async function readAccount(accountUrl: string, token: string): Promise<UserInfo> {
  const address = `${accountUrl}/dravo-account/api/v1/auth/${encodeURIComponent(token)}/all`
  const response = await axios
    .get<AccountReply>(address, { headers: { 'x-auth-app': AppName.dare }, timeout: 30_000 })
    .catch(() => undefined)
  if (response?.status !== 200) throw new Error('请求出错')

  const { statusCode, message, data } = response.data
  if (statusCode !== 200) throw new AccountError(message, statusCode)
  const { nickname, phone, photoUrl, realName, unitId, unitName, uid, username } = data.user
  return {
    nickname,
    phone,
    photoUrl,
    realName,
    token: data.token,
    unitId,
    unitName,
    userId: uid,
    userName: username,
  }
}
