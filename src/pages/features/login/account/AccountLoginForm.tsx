import { isCancel } from 'axios'
import { useEffect, useState } from 'react'
import { isCovered } from '@shared/isForArea'
import { AppEnvConfig } from '@pages/gateway'
import { LoggerClient, MervikClient } from '@pages/channels'
import { openWebPage } from '../../shared/openOutside'
import { GlobalStore } from '@pages/stores/global'
import { Button, Checkbox, showMessage, TextInput } from '@pages/ui-kit'
import type { LoginWayProps } from '../loginWay'
import styles from './AccountLoginForm.module.css'
import { SlideCaptcha } from './SlideCaptcha'
import { AccountLoginCode, useAccountLogin } from './useAccountLogin'

const refused = '账号不存在或者密码错误'
const fieldHeight = { height: 40 }

interface AccountLoginFormProps extends LoginWayProps {
  /** To the terms. */
  isAgreed: boolean
  onAgree: (isAgreed: boolean) => void
}

export function AccountLoginForm(props: AccountLoginFormProps) {
  const form = useAccountForm(props)
  const lastUserName = GlobalStore.get().lastLoginUserName

  return (
    <div className={styles.form}>
      <h1 className={styles.title}>账号登录</h1>
      <TextInput
        value={form.username}
        placeholder="手机号/邮箱/用户名"
        autoFocus={!lastUserName}
        allowError
        errorText={form.errorText}
        errorClassName={styles.error}
        style={fieldHeight}
        onChange={({ target }) => form.type({ username: target.value })}
      />
      <TextInput
        value={form.password}
        type="password"
        maxLength={16}
        placeholder="密码（6-16位）"
        autoFocus={Boolean(lastUserName)}
        style={fieldHeight}
        onChange={({ target }) => form.type({ password: target.value })}
      />
      <Button type="primary" size="large" className={styles.submit} disabled={!form.canSubmit} onClick={form.submit}>
        登 录
      </Button>
      <Button type="link" className={styles.forgotten} onClick={() => openAccountPage('/')}>
        忘记密码？
      </Button>
      <div className={styles.agreement}>
        <Checkbox checked={props.isAgreed} onChange={props.onAgree}>
          已阅读并同意
        </Checkbox>
        <AgreementLink path="/privacy-policy">《隐私政策》</AgreementLink>和
        <AgreementLink path="/user-agreement">《用户协议》</AgreementLink>
      </div>
      {form.isNeedCaptcha && (
        <div className={styles.captcha}>
          <SlideCaptcha {...form.captchaProps} />
        </div>
      )}
    </div>
  )
}

function AgreementLink({ path, children }: { path: string; children: string }) {
  return (
    <Button type="link" size="small" className={styles.agreementLink} onClick={() => openAccountPage(path)}>
      {children}
    </Button>
  )
}

const openAccountPage = (path: string) => void openWebPage(AppEnvConfig.servers.account.url + path)

function useAccountForm({ oriSys, onSuccess, isAgreed }: AccountLoginFormProps) {
  const { accountLogin, showCaptcha, resetCaptcha, isNeedCaptcha, captchaProps } = useAccountLogin({ appCode: oriSys })
  const [fields, setFields] = useState({ username: GlobalStore.get().lastLoginUserName ?? '', password: '' })
  const [errorText, setErrorText] = useState('')
  const [isSubmitting, setSubmitting] = useState(false)
  const canSubmit = Boolean(fields.username && fields.password) && !isSubmitting

  async function signIn() {
    const username = fields.username.trim()
    const { isSuccess, userInfo, result } = await accountLogin({ ...fields, username })
    if (isSuccess && userInfo) {
      GlobalStore.set({ lastLoginUserName: username })
      MervikClient.push('teaching_mode', { login_tea_pre: 'B' })
      await onSuccess(userInfo.token, { token: userInfo.token })
      return
    }
    const { captchaEmpty, captchaError } = AccountLoginCode
    if ([captchaEmpty, captchaError].includes(result.statusCode)) showCaptcha()
    else resetCaptcha()
    setErrorText(refused)
  }

  async function submit() {
    setErrorText('')
    if (!canSubmit) return
    if (!isAgreed) return void showMessage({ type: 'error', msg: '请勾选协议', top: 48 })
    setSubmitting(true)
    try {
      await signIn()
    } catch (error) {
      if (isCancel(error)) return
      showMessage({ type: 'error', msg: '登录服务暂时无法连接，请检查网络后重试', top: 48 })
      LoggerClient.error('[login]', 'the account service gave no answer', error instanceof Error ? error.message : '')
    } finally {
      setSubmitting(false)
    }
  }

  useEffect(() => {
    const submitByEnter = (event: KeyboardEvent) => {
      if (event.key !== 'Enter' || event.isComposing || isCovered(document.body)) return
      // A link that has the focus opens by the same key, but a box isn't ticked by it.
      if ((event.target as Element).closest('button:not([role=checkbox])')) return
      event.preventDefault()
      void submit()
    }
    window.addEventListener('keydown', submitByEnter)
    return () => window.removeEventListener('keydown', submitByEnter)
  })

  return {
    ...fields,
    type(change: Partial<typeof fields>) {
      setErrorText('')
      setFields((current) => ({ ...current, ...change }))
    },
    errorText,
    canSubmit,
    submit: () => void submit(),
    isNeedCaptcha,
    captchaProps,
  }
}
