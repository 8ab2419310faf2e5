import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createQrLogin, QrCodeStatus, type QrView } from './createQrLogin'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const failed = { status: QrCodeStatus.error, message: '二维码拉取失败' }
const expired = { message: '二维码已过期' }

/** The phone answers the two polls in turn with these codes, and then no more. */
function scan(checks: number[], confirmations: number[] = []) {
  const answer = (codes: number[]) => async () => {
    if (codes.length === 0) throw new Error('offline')
    return { statusCode: codes.shift(), message: 'ok', token: 'tok-1', nickname: '林老师' }
  }
  const views: QrView[] = []
  const login = {
    getQrCode: vi.fn(async () => ({ url: 'https://school.example/scan', qrKey: 'key-1' })),
    checkQrCode: vi.fn(answer(checks)),
    confirmStatus: vi.fn(answer(confirmations)),
  }
  const push = vi.fn()
  const onSuccess = vi.fn(async () => true)
  const qrLogin = createQrLogin({
    login,
    mervik: { push },
    oriSys: 'app',
    onSuccess,
    onChange: (view) => void views.push(view),
  })
  qrLogin.open()
  return { ...qrLogin, login, push, onSuccess, views }
}

for (const [way, checks, confirmations, userInfo, origin] of [
  ['one app in one go', [200, 202], [], { token: 'tok-1', nickname: '林老师' }, 'wx'],
  ['the other app in two steps', [200, 201], [300, 200], { token: 'tok-1' }, 'vx'],
] as const)
  test(`a phone signs the teacher in: ${way}`, async () => {
    const { onSuccess, push } = scan([...checks], [...confirmations])
    await vi.advanceTimersByTimeAsync(2000)
    expect(onSuccess.mock.calls).toEqual([['tok-1', userInfo]])
    expect(push.mock.calls).toEqual([['teaching_mode', { login_tea_pre: 'A', login_tea_origin: origin }]])
  })

for (const [name, checks, confirmations, view] of [
  ['it expires unread', [300], [], { status: QrCodeStatus.out_data, ...expired }],
  ['it expires unconfirmed', [201], [501], { status: QrCodeStatus.error, ...expired }],
  ['the service gives no answer', [], [], failed],
  ['the service says something unknown', [201], [999], failed],
] as const)
  test(`a code that is of no more use says so, and a new one is followed: ${name}`, async () => {
    const { views, login, fetchCode } = scan([...checks], [...confirmations])
    await vi.advanceTimersByTimeAsync(0)
    expect(views.at(-1)).toMatchObject(view)
    const asked = login.checkQrCode.mock.calls.length
    await fetchCode()
    await vi.advanceTimersByTimeAsync(0)
    expect(login.checkQrCode).toHaveBeenCalledTimes(asked + 1)
  })

test('a teacher who stays at the login gets a new code', async () => {
  const { onSuccess, login } = scan([202, 200])
  onSuccess.mockResolvedValueOnce(false)
  await vi.advanceTimersByTimeAsync(0)
  expect(login.getQrCode).toHaveBeenCalledTimes(2)
  expect(login.checkQrCode).toHaveBeenCalledTimes(2)
})

test('a closed view asks no more, but an answer on its way still signs in', async () => {
  const { close, login, onSuccess } = scan([200, 202])
  let confirm = () => {}
  await vi.advanceTimersByTimeAsync(0)
  login.checkQrCode.mockImplementation(
    () =>
      new Promise((resolve) => {
        confirm = () => resolve({ statusCode: 202, message: '', token: 'tok-1', nickname: '' })
      }),
  )
  await vi.advanceTimersByTimeAsync(1000)
  close()
  confirm()
  await vi.advanceTimersByTimeAsync(3000)
  expect(onSuccess).toHaveBeenCalledOnce()
  expect(login.checkQrCode).toHaveBeenCalledTimes(2)
})
