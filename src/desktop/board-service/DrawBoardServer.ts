import type { Logger } from '@shared/logger'
import { spawn } from 'node:child_process'
import { dirname } from 'node:path'
import { getRandomTcpPort } from '../local-programs/getRandomTcpPort'
import { requestBoard, type VxLocalHttp } from './requestBoard'
import { retry } from './retry'

/** The board service as a program. It watches this process and ends with it. */
export class DrawBoardServer {
  private port?: number
  private isHealthy = false
  private healthChecks = 0

  constructor(private readonly logger: Logger) {}

  async start(program: string) {
    const port = await getRandomTcpPort()
    const args = ['--pid', String(process.pid), '--address', `localhost:${port}`]
    this.logger.info('DrawBoardServer start', args)
    spawn(program, args, { cwd: dirname(program), stdio: 'ignore' })
      .on('spawn', () => this.logger.info('DrawBoardServer start  success'))
      .on('error', (error) => this.logger.error('DrawBoardServer start error', error))
      .on('close', () => this.logger.error('DrawBoardServer close'))
    this.port = port
  }

  /** The body of the reply. */
  async request(name: VxLocalHttp, params: Record<string, unknown>): Promise<any> {
    if (!this.port) throw new Error('drawboardserver not start')
    await this.checkHealth()
    return (await this.send(name, params)).data
  }

  private async checkHealth() {
    if (this.isHealthy) return
    this.logger.info('[checkHealth start]', this.healthChecks++)
    try {
      const { status, statusText } = await retry(() => this.send('GetCheckhealth', {}), 3, 2000)
      this.logger.info('[checkHealth success]', status, statusText)
      this.isHealthy = true
    } catch (cause) {
      throw new Error('HealthCheckFail', { cause })
    }
  }

  private send(name: VxLocalHttp, params: Record<string, unknown>) {
    return requestBoard(`http://localhost:${this.port}`, name, params, this.logger)
  }
}
