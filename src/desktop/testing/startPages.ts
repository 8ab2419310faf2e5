import { ServiceRegistry } from '@shared/registry'
import { defaultSettings, type Settings } from '@shared/settings'
import { startShell } from '@shell/testing/startShell'
import type { LaunchOptions, ShellWindow } from '@shell/types'
import { build } from 'esbuild'
import { resolve } from 'node:path'
import { LoggerService } from '../logging'
import { regisBridge } from '../page-helpers/regisBridge'
import { provideShell } from '../startup/desktopShell'
import { pageScript } from '../startup/pageScript'
import { WindowService } from '../windows'

const source = resolve(import.meta.dirname, '../..')

async function bundle(contents: string) {
  const result = await build({
    stdin: { contents, resolveDir: source, loader: 'ts' },
    bundle: true,
    write: false,
    format: 'iife',
  })
  return result.outputFiles[0].text
}

/**
 * Real windows with the app's bridge and a page that runs `script`, for tests of what happens between pages and the
 * desktop process. The script may import from the pages: `import { WsClient } from '@pages/channels'`.
 */
export async function startPages(
  script: string,
  changes: Partial<Settings> = {},
  more: Record<string, string> = {},
  hosts?: LaunchOptions['hosts'],
) {
  const settings = { ...defaultSettings, ...changes }
  const [bridge, page] = await Promise.all([bundle(`import './bridge/main'`), bundle(script)])
  const html = '<!doctype html><meta charset="utf-8"><script src="page.js"></script>'
  const { shell, folder, end } = await startShell(
    { 'index.html': html, 'page.js': page, ...more },
    { pageScript: () => pageScript(bridge, settings), hosts },
  )

  const registry = new ServiceRegistry()
  provideShell(shell, registry)
  regisBridge(shell, settings, registry.getService(LoggerService))
  const windows = registry.getService(WindowService)
  return {
    shell,
    folder,
    settings,
    end,
    /** Resolves when the page has loaded. */
    async open(key: string): Promise<ShellWindow> {
      const wrapper = windows.registe('index.html', { key, name: key })
      const loaded = new Promise<void>((resolve) => wrapper.onLoad(resolve))
      const native = await wrapper.create()
      await loaded
      return native
    },
  }
}
