import { useState } from 'react'
import { flushSync } from 'react-dom'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppEnvConfig } from '@pages/gateway'
import { createCloud } from '../../../../../standins/cloud/cloud'
import { type RunningStandIn, startStandIn } from '../../../../../standins/testing'
import { GlobalStore } from '@pages/stores/global'
import { click, draw, find } from '@pages/ui-kit/testing/draw'
import type { LoginWayProps } from '../loginWay'
import { AccountLoginForm } from './AccountLoginForm'

const auth = 'POST /webos/server/dravo-account/api/v1/auth'
const refused = '账号不存在或者密码错误'

let cloud: RunningStandIn
beforeEach(async () => {
  cloud = await startStandIn(createCloud())
  AppEnvConfig.servers.default.url = cloud.url
})
afterEach(async () => {
  AppEnvConfig.servers.default.url = ''
  GlobalStore.set({ lastLoginUserName: undefined })
  await cloud.close()
})

function openForm() {
  const onSuccess = vi.fn(async () => true)
  leave = draw(<Form onSuccess={onSuccess} />).redraw
  return onSuccess
}
let leave: (next: null) => void

function Form({ onSuccess }: Pick<LoginWayProps, 'onSuccess'>) {
  const [isAgreed, setAgreed] = useState(false)
  return <AccountLoginForm oriSys="dravo-ykr-teacher" {...{ onSuccess, isAgreed }} onAgree={setAgreed} />
}

function type(selector: string, text: string) {
  const input = document.querySelector<HTMLInputElement>(selector)!
  Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!.call(input, text)
  input.dispatchEvent(new Event('input', { bubbles: true }))
}
function fillIn(password: string) {
  type('input[type=text]', 'teacher1')
  type('input[type=password]', password)
}
const pressEnter = (target: Element) =>
  flushSync(() => target.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true })))
const screen = () => document.body.textContent
const requests = () => cloud.log(auth)

test('a name and a password sign in once the teacher agrees, and the name is remembered', async () => {
  const onSuccess = openForm()
  fillIn('teach123')
  // As it is when copied out of a message.
  type('input[type=text]', ' teacher1 ')
  click('登 录')
  await vi.waitFor(() => expect(screen()).toContain('请勾选协议'))
  expect(await requests()).toEqual([])

  click('已阅读并同意')
  pressEnter(find('已阅读并同意'))
  pressEnter(document.body)
  await vi.waitFor(() => expect(onSuccess).toHaveBeenCalledOnce())
  const [token] = onSuccess.mock.calls[0] as unknown[]
  expect(token).toBeTruthy()
  expect(onSuccess).toHaveBeenCalledWith(token, { token })
  expect(GlobalStore.get().lastLoginUserName).toBe('teacher1')
  const [request, ...others] = await requests()
  expect(others).toEqual([])
  expect(request).toMatchObject({ headers: { 'x-auth-app': 'dravo-ykr-teacher' } })
  expect(JSON.stringify(request)).not.toContain('teach123')
})

test('whoever leaves the form is not signed in by a late answer', async () => {
  await cloud.trouble('hang', auth)
  const onSuccess = openForm()
  fillIn('teach123')
  click('已阅读并同意')
  click('登 录')
  await vi.waitFor(async () => expect(await requests()).toHaveLength(1))
  leave(null)
  await cloud.trouble('well')
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(onSuccess).not.toHaveBeenCalled()
  expect(screen()).not.toContain('无法连接')
})

test('a refused login says so until the teacher types again', async () => {
  const onSuccess = openForm()
  fillIn('wrong')
  click('已阅读并同意')
  click('登 录')
  await vi.waitFor(() => expect(screen()).toContain(refused))
  fillIn('wrong again')
  await vi.waitFor(() => expect(screen()).not.toContain(refused))
  expect(onSuccess).not.toHaveBeenCalled()
})

for (const [name, answer] of [
  ['no answer', { drop: true }],
  ['the sign-in page of a Wi-Fi', { text: '<h1>Wi-Fi</h1>' }],
] as const) {
  test(`a login with ${name} says what to do, and can be repeated`, async () => {
    await cloud.set({ answers: { [auth]: answer } })
    const onSuccess = openForm()
    fillIn('teach123')
    click('已阅读并同意')
    click('登 录')
    await vi.waitFor(() => expect(screen()).toContain('请检查网络后重试'))
    expect(screen()).not.toContain(refused)
    await vi.waitFor(() => {
      click('登 录')
      expect(onSuccess).toHaveBeenCalledOnce()
    })
  })
}

test('a captcha that was passed goes with every later login', async () => {
  await cloud.set({ answers: { [auth]: { body: { statusCode: 40002 } } } })
  const onSuccess = openForm()
  fillIn('wrong')
  click('已阅读并同意')
  click('登 录')
  await vi.waitFor(() => expect(document.querySelector('input[type=range]')).not.toBeNull())
  type('input[type=range]', '100')
  await vi.waitFor(() => expect(document.querySelector('input[type=range]')).toBeNull())
  click('登 录')
  await vi.waitFor(() => expect(screen()).toContain(refused))
  fillIn('teach123')
  click('登 录')
  await vi.waitFor(() => expect(onSuccess).toHaveBeenCalledOnce())
  const [first, ...later] = (await requests()).map(({ body }) => (body as { captcha?: object }).captcha)
  expect(first).toBeUndefined()
  expect(later).toEqual([later[0], later[0]])
  expect(later[0]).toEqual({ captcha: expect.any(String), key: expect.any(String) })
})
