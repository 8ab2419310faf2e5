/** This client's name at the account service. */
export const appCode = 'dravo-ykr-teacher'

/** What a login tells of the teacher. The host page completes it by the token. */
export interface LoginRecord {
  token: string
  [userField: string]: unknown
}

/** What every way to sign in gets from the panel around it. */
export interface LoginWayProps {
  /** The app that asks for the login. */
  oriSys: string
  /** False when the teacher has then thought better of it and stays at the login. */
  onSuccess: (token: string, userInfo: LoginRecord) => Promise<boolean>
}
