import { createHash, randomBytes } from 'node:crypto'
import { mkdir, readFile, writeFile } from 'node:fs/promises'
import { connect, createServer, type Server } from 'node:net'
import { userInfo } from 'node:os'
import { join, resolve } from 'node:path'
import { text } from 'node:stream/consumers'

const answerWithinMs = 2000

/**
 * Makes one process at a time the owner of a profile. The lock is a socket without a file, so it ends with its process
 * however that ends. Whoever comes second hands over its arguments.
 */
export class InstanceLock {
  private server: Server | undefined

  constructor(private readonly profile: string) {}

  /** False: another process has the lock and was told our arguments. */
  async take(args: string[], onSecondStart: (args: string[]) => void): Promise<boolean> {
    await mkdir(this.profile, { recursive: true, mode: 0o700 })
    // The key shows that the second start may read the profile, that is, belongs to the same user.
    const keyFile = join(this.profile, 'instance-key')
    const server = createServer({ allowHalfOpen: true }, async (socket) => {
      socket.on('error', () => {})
      const message = await text(socket).catch(() => '')
      socket.end('heard')
      const key = await readFile(keyFile, 'utf8')
      if (message.startsWith(`${key}\n`)) onSecondStart(JSON.parse(message.slice(key.length + 1)))
    })
    const isFirst = await new Promise<boolean>((settle, reject) => {
      server.once('listening', () => settle(true))
      server.once('error', (error: NodeJS.ErrnoException) =>
        error.code === 'EADDRINUSE' ? settle(false) : reject(error),
      )
      server.listen(this.address)
    })
    if (!isFirst) {
      await this.tell(`${await readFile(keyFile, 'utf8').catch(() => '')}\n${JSON.stringify(args)}`)
      return false
    }
    await writeFile(keyFile, randomBytes(24).toString('hex'), { mode: 0o600 })
    server.unref()
    this.server = server
    return true
  }

  release() {
    this.server?.close()
  }

  private get address() {
    const owner = `${userInfo().username} ${resolve(this.profile)}`
    const name = `shell-${createHash('sha256').update(owner).digest('hex').slice(0, 32)}`
    return process.platform === 'win32' ? `\\\\.\\pipe\\${name}` : `\0${name}`
  }

  private async tell(message: string) {
    const socket = connect({ path: this.address, allowHalfOpen: true })
    socket.setTimeout(answerWithinMs, () => socket.destroy())
    socket.end(message)
    // The first start may be ending right now; there is nobody else to tell then.
    await text(socket).catch(() => '')
  }
}
