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

export const frameFolder = '/dev/shm'

export interface ScreenConfig {
  width: number
  height: number
  fps: number
}

const headerBytes = 28
/** Luma of the still picture and of the bar that moves over it. */
const still = 96
const bar = 214
/** A reader that has opened a frame has this many ticks, less one, before its bytes change again. */
const buffersPerSource = 3

/**
 * The live picture of one student's screen: a colour of its own and a bar that moves down. Each frame is a file of
 * seven little-endian u32 (frame number, width, height, bytes per row of Y, U and V, bytes of the picture) and the
 * I420 planes. The newest one lies under the source's name; it is written aside and then renamed.
 *
 * Only the rows where the bar was and is are written, so that a 1080p source at 30 frames a second costs next to nothing.
 */
class FrameSource {
  private readonly files: { path: string; descriptor: number; barTop: number }[] = []
  private readonly barRows: number
  private readonly timer: NodeJS.Timeout
  private frame = 0

  constructor(
    private readonly path: string,
    private readonly config: ScreenConfig,
    hue: number,
  ) {
    const { width, height, fps } = config
    this.barRows = Math.max(2, Math.round(height / 12))
    const picture = stillPicture(width, height, hue)
    for (let index = 0; index < buffersPerSource; index++) {
      const aside = `${path}.${index}`
      const descriptor = openSync(aside, constants.O_CREAT | constants.O_TRUNC | constants.O_RDWR, 0o600)
      writeSync(descriptor, picture)
      this.paintRows(descriptor, 0, this.barRows, bar)
      this.files.push({ path: aside, descriptor, barTop: 0 })
    }
    this.next()
    this.timer = setInterval(() => this.next(), 1000 / fps)
  }

  close() {
    clearInterval(this.timer)
    for (const { path, descriptor } of this.files) {
      closeSync(descriptor)
      rmSync(path, { force: true })
    }
    rmSync(this.path, { force: true })
  }

  private next() {
    const { width, height, fps } = this.config
    const file = this.files[this.frame % buffersPerSource]
    this.frame++
    // Once down the screen takes eight seconds, or as many frames when they are slow.
    const step = Math.max(1, Math.round(height / (8 * Math.max(fps, 2))))
    const top = (this.frame * step) % (height - this.barRows)
    this.moveBar(file.descriptor, file.barTop, top)
    file.barTop = top
    writeSync(file.descriptor, header(this.frame, width, height), 0, headerBytes, 0)

    const newest = `${this.path}.new`
    linkSync(file.path, newest)
    renameSync(newest, this.path)
  }

  /** Writes only the rows that differ between both places. */
  private moveBar(descriptor: number, from: number, to: number) {
    const rows = Math.min(Math.abs(to - from), this.barRows)
    const [leaving, entering] = to > from ? [from, to + this.barRows - rows] : [from + this.barRows - rows, to]
    this.paintRows(descriptor, leaving, rows, still)
    this.paintRows(descriptor, entering, rows, bar)
  }

  private paintRows(descriptor: number, top: number, rows: number, luma: number) {
    const { width } = this.config
    writeSync(descriptor, Buffer.alloc(rows * width, luma), 0, rows * width, headerBytes + top * width)
  }
}

function header(frame: number, width: number, height: number) {
  const fields = [frame, width, height, width, width / 2, width / 2, (width * height * 3) / 2]
  const bytes = Buffer.alloc(headerBytes)
  for (const [index, field] of fields.entries()) bytes.writeUInt32LE(field, index * 4)
  return bytes
}

/** `hue` runs from 0 to 1 around the colour circle. */
function stillPicture(width: number, height: number, hue: number) {
  const pixels = width * height
  const angle = hue * 2 * Math.PI
  return Buffer.concat([
    header(0, width, height),
    Buffer.alloc(pixels, still),
    Buffer.alloc(pixels / 4, 128 + Math.round(56 * Math.cos(angle))),
    Buffer.alloc(pixels / 4, 128 + Math.round(56 * Math.sin(angle))),
  ])
}

export type FrameKind = 'mon' | 'pre'

/** All open frame sources of one running classroom service. Its port is part of their names, so two never meet. */
export class FrameSources {
  private readonly open = new Map<string, FrameSource>()
  port = 0

  /** Opens a source, or opens it anew with another size or rate, and gives its name. */
  start(kind: FrameKind, device: string, config: ScreenConfig, hue: number) {
    this.stop(kind, device)
    const name = this.name(kind, device)
    this.open.set(name, new FrameSource(join(frameFolder, name), config, hue))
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
