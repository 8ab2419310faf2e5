import { createHash, createHmac, randomBytes, timingSafeEqual } from 'node:crypto'
import { link, readFile, readlink, rename, rm, writeFile } from 'node:fs/promises'
import { connect, createServer, type Server, type Socket } from 'node:net'
import { join, resolve } from 'node:path'
import { createInterface } from 'node:readline'
import { setAside } from '../app/privateFolder.ts'

const answerWithinMs = 3000
const longestMessage = 1 << 20

/**
 * Makes one process at a time the owner of a profile. The lock is a socket without a file, so it ends with its process
 * however that ends. Whoever comes second hands over its arguments.
 *
 * Every user of the machine can see and take the names of such sockets. So the name comes from a key in the profile, and
 * whoever holds it has to prove that it knows the key too; for a stranger the key, and with it the name, is changed.
 */
export class InstanceLock {
  private server: Server | undefined
  private readonly keyFile: string

  constructor(private readonly profile: string) {
    this.keyFile = join(profile, 'instance-key')
  }

  /** False: another process has the lock and was told our arguments. The profile's folder has to be there. */
  async take(args: string[], onSecondStart: (args: string[]) => void): Promise<boolean> {
    const key = await this.readKey()
    if (await this.listen(key, onSecondStart)) return true
    if (await tell(lockAddress(key), key, args)) return false
    // It may be too busy to answer. Its browser shows that it is there.
    if (await isBrowserRunning(join(this.profile, 'browser'))) return false
    await this.replaceKey()
    return this.take(args, onSecondStart)
  }

  release() {
    this.server?.close()
  }

  private async listen(key: string, onSecondStart: (args: string[]) => void): Promise<boolean> {
    const server = createServer((socket) => hear(socket, key, onSecondStart))
    const isFirst = await new Promise<boolean>((settle, reject) => {
      server.once('listening', () => settle(true))
      server.once('error', (error: NodeJS.ErrnoException) =>
        error.code === 'EADDRINUSE' ? settle(false) : reject(error),
      )
      server.listen(lockAddress(key))
    })
    if (!isFirst) return false
    server.unref()
    this.server = server
    return true
  }

  private async readKey(): Promise<string> {
    const key = await readFile(this.keyFile, 'utf8').catch((error: NodeJS.ErrnoException) => {
      if (error.code !== 'ENOENT') setAside(this.keyFile, error)
    })
    if (key) return key
    const fresh = await this.writeFreshKey()
    // Of two first starts at the same time one makes the key, and both read the same.
    await link(fresh, this.keyFile).catch(() => {})
    await rm(fresh)
    return readFile(this.keyFile, 'utf8')
  }

  private async replaceKey() {
    await rename(await this.writeFreshKey(), this.keyFile)
  }

  private async writeFreshKey() {
    const file = `${this.keyFile}.${process.pid}`
    await writeFile(file, randomBytes(24).toString('hex'), { mode: 0o600 })
    return file
  }
}

export function lockAddress(key: string) {
  const name = `shell-${createHash('sha256').update(key).digest('hex').slice(0, 32)}`
  return process.platform === 'win32' ? `\\\\.\\pipe\\${name}` : `\0${name}`
}

const proofOf = (key: string, question: string) => createHmac('sha256', key).update(question).digest('hex')

/** Two lines come in: a question, which only the key answers, and then the key with the arguments of the second start. */
function hear(socket: Socket, key: string, onSecondStart: (args: string[]) => void) {
  socket.on('error', () => {})
  socket.setTimeout(answerWithinMs, () => socket.destroy())
  socket.on('data', () => socket.bytesRead > longestMessage && socket.destroy())
  const lines = createInterface(socket)
  lines.once('line', (question) => {
    socket.write(`${proofOf(key, question)}\n`)
    lines.once('line', (message) => {
      if (!isSame(message.slice(0, key.length), key)) return socket.destroy()
      socket.end('heard\n')
      onSecondStart(JSON.parse(message.slice(key.length)))
    })
  })
}

/** Says whether the holder of the lock is the app, and has heard. Anybody else gets neither key nor arguments. */
async function tell(address: string, key: string, args: string[]): Promise<boolean> {
  const question = randomBytes(24).toString('hex')
  const socket = connect({ path: address })
  socket.setTimeout(answerWithinMs, () => socket.destroy())
  socket.write(`${question}\n`)
  return new Promise((settle) => {
    // The first start may be ending right now.
    socket.on('error', () => settle(false)).on('close', () => settle(false))
    const lines = createInterface(socket)
    lines.once('line', (proof) => {
      if (!isSame(proof, proofOf(key, question))) return socket.destroy()
      socket.write(`${key}${JSON.stringify(args)}\n`)
      lines.once('line', () => {
        settle(true)
        socket.destroy()
      })
    })
  })
}

function isSame(given: string, expected: string) {
  const [a, b] = [Buffer.from(given), Buffer.from(expected)]
  return a.length === b.length && timingSafeEqual(a, b)
}

/** The browser names its process in a link in its folder, which stays behind when it is killed. */
async function isBrowserRunning(folder: string) {
  const owner = await readlink(join(folder, 'SingletonLock')).catch(() => '')
  const command = await readFile(`/proc/${owner.split('-').at(-1)}/cmdline`, 'utf8').catch(() => '')
  return command.includes(resolve(folder))
}
