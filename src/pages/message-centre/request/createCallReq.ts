import { bytesToText, clientCommands, recordToBytes, RtmqTopic } from '@shared/message-packets'
import { uuid } from '@shared/registry'
import { splitIntoChunks } from './ChunksManager'
import { isUserId } from './ids'
import type { CallRequest, OperationArgument } from './types'

export interface CallInput {
  method: string
  data?: OperationArgument
  topic?: string
  async?: boolean
}

type Fields = Record<string, any>

const tooLarge = { code: -3, message: '数据包大小超过限制' }
/** In bytes. Other topics have no limit. */
const sizeLimits = new Map<string, number>([
  [RtmqTopic.imData, 5120],
  [RtmqTopic.imCmd, 6144],
])
const tagsAndEntities = /<[^>]+>|&[^>]+;/g

/**
 * Turns an operation into a request, or into several when a chat or a room command is too large for one.
 * Gives nothing when the message centre would not take it.
 */
export function createCallReq(
  { method, data: argument = {}, topic = RtmqTopic.imData, async }: CallInput,
  sizeLimit?: number,
): CallRequest | CallRequest[] | undefined {
  const { data: record = {}, onSuccess, onFail, onTimeout } = argument
  if (record.uid !== undefined && !isUserId(record.uid)) return undefined
  if (record.msg_body?.text) record.msg_body.text = record.msg_body.text.replace(tagsAndEntities, '').trim()

  const toRequest = (fields: Fields): CallRequest => ({
    rtmqData: { traceid: uuid(), topic, data: encode(topic, method, fields) },
    onSuccess,
    onFail,
    onTimeout,
    async,
  })
  const limit = sizeLimits.has(topic) ? (sizeLimit ?? sizeLimits.get(topic)!) : Infinity
  if (sizeOf(record) <= limit) return toRequest(record)
  const parts = splitRecord(method, record)
  if (parts) return parts.map(toRequest)
  onFail?.(tooLarge)
  return undefined
}

function encode(topic: string, method: string, record: Fields) {
  // The codec refuses methods that it doesn't know.
  if (topic === RtmqTopic.imCmd) return clientCommands.encode(method as 'roomCmd', record)
  return recordToBytes({ method, time: Date.now(), data: record })
}

function splitRecord(method: string, record: Fields): Fields[] | undefined {
  if (method === 'roomCmd') {
    return splitIntoChunks(bytesToText(record.msg)).map((chunk) => ({ ...record, msg: recordToBytes(chunk) }))
  }
  const { msg_body: body } = record
  if (!body || (method !== 'singleChat' && method !== 'roomChat')) return undefined
  return splitIntoChunks(typeof body === 'string' ? body : JSON.stringify(body)).map((chunk) => ({
    ...record,
    msg_body: chunk,
  }))
}

/** As the message centre counts: a binary message by its bytes, all else by its JSON text. */
function sizeOf(record: Fields) {
  const { msg } = record
  if (!(msg instanceof Uint8Array)) return textSize(JSON.stringify(record))
  return textSize(JSON.stringify({ ...record, msg: {} })) + msg.length
}

/** UTF-8 bytes, with the two halves of a wide character counted apart. */
function textSize(text: string) {
  let size = 0
  for (let index = 0; index < text.length; index++) {
    const code = text.charCodeAt(index)
    size += code <= 0x7f ? 1 : code <= 0x7ff ? 2 : 3
  }
  return size
}
