import { once } from 'node:events'
import { request } from 'node:http'
import { json } from 'node:stream/consumers'
import { expect, test } from 'vitest'
import { startStandInProcess } from '../testing'

test('the board service takes its address, answers JSON bodies on GET too, and shows what it was told', async () => {
  const args = ['--pid', String(process.pid), '--address', 'localhost:0']
  const service = await startStandInProcess('board-service', { args })
  try {
    const send = async (method: string, path: string, body: object) => {
      const text = JSON.stringify(body)
      const sent = request(service.url + path, { method, headers: { 'content-length': text.length } })
      sent.end(text)
      const [response] = await once(sent, 'response')
      return json(response)
    }
    expect(await send('GET', '/api/checkhealth', {})).toEqual({})
    expect(await send('POST', '/api/showboard/1', { id: '1', type: 'blackboard' })).toEqual({ windowHandle: 1001 })
    await send('GET', '/api/undo/1', { id: '1' })
    const [, , undo] = await service.log()
    expect(undo).toMatchObject({ endpoint: 'GET /api/undo/1', body: { id: '1' } })
  } finally {
    await service.close()
  }
})
