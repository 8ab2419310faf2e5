import { afterEach, beforeEach, expect, test } from 'vitest'
import { createCloud } from '../../../standins/cloud/cloud'
import { type RunningStandIn, startStandIn } from '../../../standins/testing'
import { createGatewayClient } from './gatewayClient'

let cloud: RunningStandIn
beforeEach(async () => {
  cloud = await startStandIn(createCloud())
})
afterEach(() => cloud.close())

const path = '/quendal-gateway/unit/common/v1/user/manager/units'

function client({ isLoginMode = true, baseUrl = cloud.url, token = 'tok-1' as string | undefined } = {}) {
  const calls = { toasts: [] as string[], refreshed: 0, signedOut: 0, log: [] as unknown[] }
  const log = (...args: unknown[]) => void calls.log.push(args)
  const gateway = createGatewayClient({
    baseUrl,
    session: {
      userToken: () => token,
      deviceToken: () => undefined,
      ipAddress: () => '10.0.0.2',
      isLoginMode: () => isLoginMode,
      refreshDeviceToken: () => (calls.refreshed += 1),
      logout: () => (calls.signedOut += 1),
    },
    logger: { info: log, error: log },
    showMessage: ({ msg }) => calls.toasts.push(msg),
  })
  return { gateway, calls }
}

test('a request carries the tokens and gives the data of the reply', async () => {
  const { gateway } = client()
  expect(await gateway.get(path, { page: 2 })).toEqual([{ unitId: 'unit-1' }])
  await gateway.post('/quendal-gateway/room/teaching/v1/teaching/apply/a1/pass')
  const [get, post] = await cloud.log()
  expect(get).toMatchObject({ query: { page: '2' }, headers: { 'x-auth-token': 'tok-1', 'x-auth-ip': '10.0.0.2' } })
  expect(get.headers).not.toHaveProperty('x-device-token')
  expect(post.body).toEqual({})
  expect(get.headers!['x-trace-id']).not.toBe(post.headers!['x-trace-id'])
})

const tokenText = 'token失效, 请重新登录'
for (const [name, planned, options, toasts, signedOut, refreshed, failure] of [
  ['an error of the operation', { code: '050001', message: '没有设备' }, {}, ['没有设备'], 0, 0, { code: '050001' }],
  [
    'one that is not to be told',
    { code: '050001', message: '没有设备' },
    { toast: false },
    [],
    0,
    0,
    { code: '050001' },
  ],
  ['an invalid user token', { code: '010005' }, {}, [tokenText], 1, 0, { code: '010005' }],
  ['an invalid user token, silent', { code: '010005' }, { toast: false }, [], 1, 0, { code: '010005' }],
  ['one without consequences', { code: '010005', message: '无效' }, { noCheckToken: true }, ['无效'], 0, 0, {}],
  ['an expired device token', { code: '000601' }, {}, [], 0, 1, { message: '该设备TOKEN已经过期' }],
  ['an unknown device', { code: '030001' }, {}, [], 0, 0, { message: '该设备还没注册成功' }],
  ['a reply without content', { status: 204 }, { toast: false }, ['请求失败'], 0, 0, undefined],
  [
    'a failing server',
    { status: 500, code: '999999', message: 'x' },
    {},
    ['请求失败'],
    0,
    0,
    { code: 'ERR_BAD_RESPONSE' },
  ],
] as const) {
  test(`a failed request says so and acts on it: ${name}`, async () => {
    const { gateway, calls } = client()
    await cloud.set({ answers: { [`GET ${path}`]: planned } })
    const error = await gateway.get(path, null, options).then(
      () => 'no failure',
      (reason: unknown) => reason,
    )
    if (failure) expect(error).toMatchObject(failure)
    else expect(error).toBeUndefined()
    expect(calls).toMatchObject({ toasts, signedOut, refreshed })
  })
}

test('a lost network is told in login mode only', async () => {
  const baseUrl = 'http://127.0.0.1:1'
  for (const isLoginMode of [true, false]) {
    const { gateway, calls } = client({ isLoginMode, baseUrl })
    await expect(gateway.get(path)).rejects.toThrow()
    expect(calls.toasts).toEqual(isLoginMode ? ['网络异常，请检查网络'] : [])
  }
})

test('the log holds no token, password or phone number', async () => {
  const { gateway, calls } = client()
  const data = { user: { phone: '13800001234', token: 'tok-1' }, name: '林老师' }
  await cloud.set({ answers: { [`GET ${path}`]: { body: { code: '000000', message: '', data } } } })
  expect(await gateway.get(path, { password: 'teach123' })).toEqual(data)
  const log = JSON.stringify(calls.log)
  expect(log).toContain('林老师')
  expect(log).not.toMatch(/13800001234|tok-1|teach123/)
})
