import { uuid } from '@shared/registry'

/** A part of a message that is too large for one request. */
export interface Chunk {
  content: string
  /** From 0. */
  index: number
  chunksLength: number
  /** The same for all parts of a message. */
  label: string
}

/** In UTF-16 units. */
const chunkLength = 3072

export function splitIntoChunks(text: string): Chunk[] {
  const label = uuid()
  const chunksLength = Math.ceil(text.length / chunkLength)
  return Array.from({ length: chunksLength }, (_, index) => ({
    content: text.slice(index * chunkLength, (index + 1) * chunkLength),
    index,
    chunksLength,
    label,
  }))
}

/** Puts messages together again, in whatever order their parts arrive. */
export class ChunksManager {
  private readonly chunks = new Map<string, Chunk[]>()
  /** Late and repeated parts of these are dropped. */
  private readonly finished = new Set<string>()

  add(chunk: Chunk) {
    if (this.finished.has(chunk.label) || this.hasChunk(chunk)) return
    this.chunks.set(chunk.label, [...this.held(chunk.label), chunk])
  }

  hasChunk({ label, index }: Chunk) {
    return this.held(label).some((chunk) => chunk.index === index)
  }

  size(label: string) {
    return this.held(label).length
  }

  /** -1 as long as nothing has arrived. */
  getChunksTotalLength(label: string) {
    return this.held(label)[0]?.chunksLength ?? -1
  }

  isComplete(label: string) {
    const total = this.getChunksTotalLength(label)
    const isComplete = total > 0 && total === this.size(label)
    if (isComplete) this.complete(label)
    return isComplete
  }

  getCombinedContent(label: string) {
    const inOrder = this.held(label).toSorted((a, b) => a.index - b.index)
    this.reset(label)
    this.complete(label)
    return inOrder.map(({ content }) => content).join('')
  }

  reset(label: string) {
    this.chunks.delete(label)
  }

  complete(label: string) {
    this.finished.add(label)
  }

  private held(label: string) {
    return this.chunks.get(label) ?? []
  }
}
