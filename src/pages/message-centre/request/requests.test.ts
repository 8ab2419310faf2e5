import { bytesToRecord, bytesToText, centreCommands, RtmqTopic, textToBytes } from '@shared/message-packets'
import { expect, test, vi } from 'vitest'
import { ChunksManager, splitIntoChunks } from './ChunksManager'
import { createCallReq } from './createCallReq'
import { SeqMapManager } from './SeqMapManager'
import type { CallRequest } from './types'

const read = (request: unknown) => bytesToRecord((request as CallRequest).rtmqData.data) as any

for (const [written, sent] of [
  ['<b>word</b>', 'word'],
  [' a <br> b ', 'a  b'],
  ['a &nbsp; b & c; d', 'a  d'],
  ['a & b > c;', 'a & b > c;'],
] as const) {
  test(`chat text loses its markup: ${written}`, () => {
    const message = { target_id: 'x', msg_body: { text: written } }
    expect(read(createCallReq({ method: 'singleChat', data: { data: message } })).data.msg_body.text).toBe(sent)
  })
}

test('a chat goes as one up to its limit, and in parts beyond it', () => {
  const chat = (length: number) => ({ msg_body: 'x'.repeat(length) })
  const build = (length: number) => createCallReq({ method: 'singleChat', data: { data: chat(length) } })
  const longest = 5120 - JSON.stringify(chat(0)).length
  expect(read(build(longest)).data).toEqual(chat(longest))

  const parts = [build(longest + 1)].flat().map((part) => read(part).data.msg_body)
  expect(parts.map(({ index, chunksLength, content }) => [index, chunksLength, content.length])).toEqual([
    [0, 2, 3072],
    [1, 2, longest + 1 - 3072],
  ])
})

test('a room command is split into commands, a single one is refused', () => {
  const onFail = vi.fn()
  const data = { roomid: 7, msg: textToBytes('é'.repeat(4000)) }
  const build = (method: string, limit?: number) =>
    createCallReq({ method, topic: RtmqTopic.imCmd, data: { data, onFail } }, limit)
  const parts = [build('roomCmd')].flat().map((part) => centreCommands.decode(part!.rtmqData.data).data as any)
  const contents = parts.map(({ msg }) => JSON.parse(bytesToText(msg)).content)
  expect(contents.join('')).toBe('é'.repeat(4000))

  expect(build('singleCmd')).toBeUndefined()
  expect(onFail).toHaveBeenCalledExactlyOnceWith({ code: -3, message: '数据包大小超过限制' })
  expect(build('singleCmd', 40960)).toBeDefined()
})

for (const uid of ['a b', 'a\n', 'x'.repeat(65), '']) {
  test(`nothing is asked about a user that can't exist: ${JSON.stringify(uid.slice(0, 5))}`, () => {
    expect(createCallReq({ method: 'getUserPrivateInfo', data: { data: { uid } } })).toBeUndefined()
  })
}

test('parts join in their order, whatever order they come in', () => {
  const text = 'a'.repeat(3072) + 'b'.repeat(3072) + 'c'
  const [first, second, third] = splitIntoChunks(text)
  const chunks = new ChunksManager()
  for (const chunk of [third, first, first]) chunks.add(chunk)
  expect(chunks.isComplete(first.label)).toBe(false)
  chunks.add(second)
  expect(chunks.isComplete(first.label)).toBe(true)
  expect(chunks.getCombinedContent(first.label)).toBe(text)
  chunks.add(first)
  expect(chunks.size(first.label)).toBe(0)
})

test('stored message numbers only grow', () => {
  SeqMapManager.init()
  expect([SeqMapManager.set(7, 9), SeqMapManager.saveToSeqMap('7', 5), SeqMapManager.get('7')]).toEqual([
    true,
    false,
    9,
  ])
  SeqMapManager.reset(7)
  expect([SeqMapManager.set(7, 5), SeqMapManager.get(7)]).toEqual([true, 5])
})
