/*
 * Rebuilds messages and commands that arrive in chunks. Each chunk goes into the ChunksManager
 * that the caller passes, so the same one has to serve for all parts of a message. The call that
 * brings the last missing part gives the whole; earlier calls give nothing.
 */
import type { ChatMessage, TextRoomCommand } from '../controllers/imEvents'
import type { Chunk, ChunksManager } from '../request/ChunksManager'

const isChunk = (body: any): body is Chunk => body?.index !== undefined

/** Gives a whole message, or nothing while parts of it are missing. */
export function joinMessage(message: ChatMessage | ChatMessage[], chunks: ChunksManager) {
  if (Array.isArray(message) || !isChunk(message.msg_body)) return message
  const text = joinChunk(message.msg_body, chunks)
  return text === undefined ? undefined : { ...message, msg_body: JSON.parse(text) }
}

/** Gives whole commands only; a list is judged by its first item. */
export function joinRoomCommands(received: TextRoomCommand | TextRoomCommand[], chunks: ChunksManager) {
  const commands = [received].flat()
  // A list that starts with a plain command stays a list inside the result: [a, b] gives [[a, b]].
  if (!readChunk(commands[0]?.msg)) return [received]
  return commands.flatMap((command) => {
    const chunk = readChunk(command.msg)
    const msg = chunk && joinChunk(chunk, chunks)
    return msg === undefined ? [] : [{ ...command, msg }]
  })
}

function joinChunk(chunk: Chunk, chunks: ChunksManager) {
  chunks.add(chunk)
  return chunks.isComplete(chunk.label) ? chunks.getCombinedContent(chunk.label) : undefined
}

function readChunk(msg = ''): Chunk | undefined {
  try {
    const chunk = JSON.parse(msg)
    // Valid JSON can still be an ordinary command: {"id":902} has no index, so it isn't taken for
    // a chunk.
    return isChunk(chunk) && chunk.chunksLength ? chunk : undefined
  } catch {
    return undefined // Plain text.
  }
}
