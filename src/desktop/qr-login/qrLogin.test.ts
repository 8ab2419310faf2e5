import { afterEach, beforeEach, expect, test } from 'vitest'
import { createCloud } from '../../../standins/cloud/cloud'
import { type RunningStandIn, startStandIn } from '../../../standins/testing'
import { LoginService } from './LoginService'

let cloud: RunningStandIn
let login: LoginService
beforeEach(async () => {
  cloud = await startStandIn(createCloud())
  login = new LoginService({ servers: { user: cloud.url } })
})
afterEach(() => cloud.close())

test('a scanned and confirmed code signs the teacher in', async () => {
  const { url, qrKey } = await login.getQrCode('dravo-ykr-teacher')
  expect(url).toContain(qrKey)
  expect(await login.checkQrCode(qrKey)).toMatchObject({ statusCode: 200, token: '' })
  await cloud.post('/control/qr', { qrKey, state: 'scanned' })
  expect(await login.checkQrCode(qrKey)).toMatchObject({ statusCode: 201 })
  await cloud.post('/control/qr', { qrKey, state: 'confirmed' })
  expect(await login.confirmStatus(qrKey)).toMatchObject({ statusCode: 200, token: expect.stringMatching(/.+/) })

  const [code] = await cloud.log('GET /scan/qrcode')
  expect(code.query).toEqual({ oriSys: 'dravo-ykr-teacher', type: 'text' })
  const [confirm] = await cloud.log('GET /scan/confirmStatus')
  expect(confirm.headers).toMatchObject({ qrkey: qrKey, cookie: `qrkey=${qrKey}` })
})

test('a key can only be a value in the query', async () => {
  await login.checkQrCode('a&type=short#b')
  expect((await cloud.log('GET /scan/pcCheckQrcode'))[0].query).toMatchObject({ qrKey: 'a&type=short#b', type: 'long' })
})

test('a ticket becomes a user with a token; a refused one asks nothing more', async () => {
  expect(await login.exchangeToken('t1')).toMatchObject({
    statusCode: 200,
    token: expect.any(String),
    realName: expect.any(String),
  })
  expect(await login.exchangeToken('')).toEqual({ statusCode: 400, message: '缺少登录凭证' })
  expect(await cloud.log('GET /api/v2/cas/userInfo')).toHaveLength(1)
})

test('replies without data and failed requests are told apart', async () => {
  await cloud.set({ answers: { 'GET /scan/confirmStatus': [{ body: {} }, { status: 500 }] } })
  expect(await login.confirmStatus('k')).toEqual({ token: '' })
  await expect(login.confirmStatus('k')).rejects.toThrow('status 500')
  login.bindUrl('http://127.0.0.1:1')
  await expect(login.getQrCode()).rejects.toThrow("The account service can't be reached")
})
