import { mkdirSync, readFileSync, watch } from 'node:fs'
import { createRequire } from 'node:module'
import { join, resolve } from 'node:path'

/** Tells where local services listen. Native on Windows, a folder of announcements elsewhere. */
export interface DiscoveryAddon {
  InitAddon(callback: () => void): void
  FindNode(serviceName: string): { port: number } | undefined
  /** The callback hears each time that the service's place becomes known. */
  RegisterDiscover(serviceName: string, callback: (node: { port: number }) => void): void
}

/** None: the classroom service is at its usual port. */
export function loadDiscoveryAddon(folder: string, platform: string = process.platform): DiscoveryAddon | undefined {
  const addon = (platform === 'win32' && loadNativeAddon()) || (folder ? new DiscoveryFolder(folder) : undefined)
  try {
    addon?.InitAddon(() => {})
  } catch {
    // What it is asked later shows whether it works.
  }
  return addon
}

function loadNativeAddon(): DiscoveryAddon | undefined {
  try {
    return createRequire(import.meta.url)(
      resolve(import.meta.dirname, '../native_modules/LocalRpcDiscovery_win32.node'),
    )
  } catch {
    return undefined
  }
}

/** Each service announces itself with a file NAME.json that holds its port. */
class DiscoveryFolder implements DiscoveryAddon {
  constructor(private readonly folder: string) {}

  InitAddon() {
    mkdirSync(this.folder, { recursive: true })
  }

  FindNode(serviceName: string) {
    try {
      const { port } = JSON.parse(readFileSync(join(this.folder, `${serviceName}.json`), 'utf8'))
      return typeof port === 'number' ? { port } : undefined
    } catch {
      return undefined // Not running, or its file is just being written: then the folder changes once more.
    }
  }

  RegisterDiscover(serviceName: string, callback: (node: { port: number }) => void) {
    const watcher = watch(this.folder, { persistent: false }, (_event, file) => {
      const node = file === `${serviceName}.json` ? this.FindNode(serviceName) : undefined
      if (node) callback(node)
    })
    // The folder is gone, and with it the news.
    watcher.on('error', () => watcher.close())
  }
}
