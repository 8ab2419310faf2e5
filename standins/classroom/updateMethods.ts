import { Records } from '../frame/records'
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

/** What the demo school offers, so that teachers can see how an update goes. */
export const practiceUpdate: UpdateCheckResult = {
  action: 'update',
  targetVersion: '练习版',
  versionDesc: '这是演示学校的练习更新：下载、安装和重启都和真的一样，但程序不会改变。\n可以随时再练一次。',
  isDelta: true,
  downloadUrl: '',
}

const stepMs = 200
const stepPercent = 10

/** Updates of the client. Download and set-up of what is offered run through in two seconds each. */
export class Updates {
  private progress?: UpdateProgress
  private readonly records: Records<{ isAutomatic: boolean }>
  private timer?: NodeJS.Timeout

  constructor(
    private readonly push: Push,
    public offer = newest,
    folder?: string,
  ) {
    this.records = new Records(() => ({ isAutomatic: true }), folder)
  }

  readonly methods: RpcMethods = {
    'update.checkUpdate': () => this.offer,
    'update.checkVersionMatch': () => ({ match: true }),
    'update.enableAutoPackageUpdateSetup': () => ({}),
    'update.disableCurrentLatestVersionNotification': () => ({}),
    'update.relaunch': () => ({}),
    'update.startDownload': () => this.run('download'),
    'update.startSetup': () => this.run('setup'),
    'update.isUpdating': () => ({ isUpdating: this.timer !== undefined, progress: this.progress }),
    'update.getAutoUpdate': () => ({ open: this.records.data.isAutomatic }),
    'update.setAutoUpdate': ({ open }) => {
      this.records.data.isAutomatic = open
      this.records.changed()
      return {}
    },
  }

  stop() {
    clearInterval(this.timer)
    this.timer = undefined
  }

  private finish(stage: UpdateProgress['stage']) {
    this.stop()
    if (stage === 'setup') this.offer = { ...this.offer, action: 'restart' }
  }

  private run(stage: UpdateProgress['stage']) {
    this.stop()
    this.progress = { stage, progress: 0 }
    this.timer = setInterval(() => {
      this.progress = { stage, progress: this.progress!.progress + stepPercent }
      if (this.progress.progress === 100) this.finish(stage)
      this.push('update.progress.push', this.progress)
    }, stepMs)
    return {}
  }
}
