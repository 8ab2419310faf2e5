import {
  closeSync,
  constants,
  existsSync,
  linkSync,
  openSync,
  readdirSync,
  renameSync,
  rmSync,
  writeSync,
} from 'node:fs'
import { connect } from 'node:net'
import { join } from 'node:path'
import { drawScreen } from './studentScreens'

export const frameFolder = '/dev/shm'

export interface ScreenConfig {
  width: number
  height: number
  fps: number
}

const headerBytes = 28
/** A reader that has opened a frame has this many ticks, less one, before its bytes change again. */
const buffersPerSource = 3

interface FrameFile {
  path: string
  descriptor: number
  /** What the file shows below the pointer. */
  picture?: Buffer
  pointerTop: number
}

/**
 * The live picture of one student's screen: the student's work and a pointer that moves over it. Each frame is a file
 * of seven little-endian u32 (frame number, width, height, bytes per row of Y, U and V, bytes of the picture) and the
 * I420 planes. The newest one lies under the source's name; it is written aside and then renamed.
 *
 * Only the rows where the pointer was and is are written, so that a 1080p source at 30 frames a second costs next to
 * nothing.
 */
class FrameSource {
  private readonly files: FrameFile[]
  private readonly pointer: ReturnType<typeof drawPointer>
  private readonly timer: NodeJS.Timeout
  private picture: Buffer
  private frame = 0

  constructor(
    private readonly path: string,
    private readonly config: ScreenConfig,
    private readonly seat: number,
  ) {
    const { width, height, fps } = config
    this.pointer = drawPointer(Math.max(8, Math.round(height / 25)))
    this.picture = darkScreen(width, height)
    this.files = Array.from({ length: buffersPerSource }, (_, index) => {
      const aside = `${path}.${index}`
      const descriptor = openSync(aside, constants.O_CREAT | constants.O_TRUNC | constants.O_RDWR, 0o600)
      return { path: aside, descriptor, pointerTop: 0 }
    })
    this.next()
    this.timer = setInterval(() => this.next(), 1000 / fps)
    void drawScreen(seat, width, height).then((drawn) => {
      this.picture = drawn
      if (this.files.length > 0) this.next()
    })
  }

  close() {
    clearInterval(this.timer)
    for (const { path, descriptor } of this.files.splice(0)) {
      closeSync(descriptor)
      rmSync(path, { force: true })
    }
    rmSync(this.path, { force: true })
  }

  private next() {
    const { width, height } = this.config
    const file = this.files[this.frame % buffersPerSource]
    this.frame++
    if (file.picture === this.picture) this.writeRows(file, file.pointerTop, this.rowsAt(file.pointerTop))
    else this.writeRows(file, 0, this.picture)
    file.picture = this.picture
    this.paintPointer(file)
    writeSync(file.descriptor, header(this.frame, width, height), 0, headerBytes, 0)

    const newest = `${this.path}.new`
    linkSync(file.path, newest)
    renameSync(newest, this.path)
  }

  private paintPointer(file: FrameFile) {
    const { width, height, fps } = this.config
    // Once around takes eight seconds, or as many frames when they are slow. Each student is at another place.
    const angle = (2 * Math.PI * this.frame) / (8 * Math.max(fps, 2)) + this.seat
    const left = Math.round(width * (0.5 + 0.3 * Math.cos(angle)))
    file.pointerTop = Math.round(height * (0.5 + 0.3 * Math.sin(angle)))
    const rows = Buffer.from(this.rowsAt(file.pointerTop))
    for (const [row, line] of this.pointer.entries()) rows.set(line, row * width + left)
    this.writeRows(file, file.pointerTop, rows)
  }

  /** The luma of the rows that a pointer there touches. */
  private rowsAt(top: number) {
    const { width } = this.config
    return this.picture.subarray(top * width, (top + this.pointer.length) * width)
  }

  private writeRows({ descriptor }: FrameFile, top: number, rows: Buffer) {
    writeSync(descriptor, rows, 0, rows.length, headerBytes + top * this.config.width)
  }
}

function header(frame: number, width: number, height: number) {
  const fields = [frame, width, height, width, width / 2, width / 2, (width * height * 3) / 2]
  const bytes = Buffer.alloc(headerBytes)
  for (const [index, field] of fields.entries()) bytes.writeUInt32LE(field, index * 4)
  return bytes
}

/** What is sent until the student's work is drawn. */
const darkScreen = (width: number, height: number) =>
  Buffer.concat([Buffer.alloc(width * height, 40), Buffer.alloc((width * height) / 2, 128)])

/** A white arrow with a black edge, as the luma of each of its rows. */
const drawPointer = (height: number) =>
  Array.from({ length: height }, (_, row) => {
    // It widens to two thirds of its height and then runs back to its left edge.
    const width = 1 + Math.round(row < height * 0.7 ? row * 0.7 : (height - row) * 1.5)
    const edge = Math.min(width, Math.ceil(height / 20))
    return Buffer.alloc(width, 235)
      .fill(16, 0, edge)
      .fill(16, Math.max(0, width - edge))
  })

export type FrameKind = 'mon' | 'pre'

/** All open frame sources of one running classroom service. Its port is part of their names, so two never meet. */
export class FrameSources {
  private readonly open = new Map<string, FrameSource>()
  port = 0

  /** Opens a source, or opens it anew with another size or rate, and gives its name. */
  start(kind: FrameKind, device: string, config: ScreenConfig, seat: number) {
    this.stop(kind, device)
    const name = this.name(kind, device)
    this.open.set(name, new FrameSource(join(frameFolder, name), config, seat))
    return name
  }

  stop(kind: FrameKind, device: string) {
    const name = this.name(kind, device)
    this.open.get(name)?.close()
    this.open.delete(name)
  }

  stopAll() {
    for (const source of this.open.values()) source.close()
    this.open.clear()
  }

  private name(kind: FrameKind, device: string) {
    return `${kind}-${this.port}-${device.replaceAll(/[^\w-]/g, '_')}`
  }
}

/** Removes what a killed service left behind: the frames of ports where nobody listens any more. */
export async function removeAbandonedFrames() {
  if (!existsSync(frameFolder)) return
  const leftBehind = readdirSync(frameFolder).flatMap((name) => {
    const port = /^(?:mon|pre)-(\d+)-/.exec(name)?.[1]
    return port ? [{ name, port: Number(port) }] : []
  })
  const livePorts = new Map<number, boolean>()
  for (const { name, port } of leftBehind) {
    if (!livePorts.has(port)) livePorts.set(port, await isListening(port))
    if (!livePorts.get(port)) rmSync(join(frameFolder, name), { force: true })
  }
}

const isListening = (port: number) =>
  new Promise<boolean>((resolve) => {
    const socket = connect(port, '127.0.0.1', () => (socket.destroy(), resolve(true)))
    socket.once('error', () => resolve(false))
  })
