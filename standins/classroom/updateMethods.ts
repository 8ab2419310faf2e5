import type { RpcMethods } from '../frame/rpcSocket'
import type { UpdateCheckResult, UpdateProgress } from '../../src/shared/update'

type Push = (method: string, param: unknown) => void

const newest: UpdateCheckResult = {
  action: 'newest',
  targetVersion: '',
  versionDesc: '',
  isDelta: true,
  downloadUrl: '',
}

const stepMs = 200

/** Updates of the client. Nothing is offered until a test says so; then download and set-up run through in a second. */
export class Updates {
  offer = newest
  private progress?: UpdateProgress
  private isAutomatic = true
  private timer?: NodeJS.Timeout

  constructor(private readonly push: Push) {}

  readonly methods: RpcMethods = {
    'update.checkUpdate': () => this.offer,
    'update.checkVersionMatch': () => ({ match: true }),
    'update.enableAutoPackageUpdateSetup': () => ({}),
    'update.disableCurrentLatestVersionNotification': () => ({}),
    'update.relaunch': () => ({}),
    'update.startDownload': () => this.run('download'),
    'update.startSetup': () => this.run('setup'),
    'update.isUpdating': () => ({ isUpdating: this.timer !== undefined, progress: this.progress }),
    'update.getAutoUpdate': () => ({ open: this.isAutomatic }),
    'update.setAutoUpdate': ({ open }) => {
      this.isAutomatic = open
      return {}
    },
  }

  stop() {
    clearInterval(this.timer)
    this.timer = undefined
  }

  private run(stage: UpdateProgress['stage']) {
    this.stop()
    this.progress = { stage, progress: 0 }
    this.timer = setInterval(() => {
      this.progress = { stage, progress: this.progress!.progress + 20 }
      if (this.progress.progress === 100) this.stop()
      this.push('update.progress.push', this.progress)
    }, stepMs)
    return {}
  }
}
