import { existsSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { Constants } from './bridgeConstants.ts'

/**
 * The page bridge as one classic script. The build puts it beside the program as `shell-bridge.js`; when the program
 * runs from its sources, it is bundled here.
 */
export async function readBridge(): Promise<string> {
  const built = join(import.meta.dirname, 'shell-bridge.js')
  if (existsSync(built)) return readFile(built, 'utf8')
  const { build } = await import('esbuild')
  const source = join(import.meta.dirname, '../bridge/pageBridge.ts')
  const result = await build({ ...bridgeBuild, entryPoints: [source], write: false })
  return result.outputFiles[0].text
}

export const bridgeBuild = {
  bundle: true,
  format: 'iife',
  globalName: 'shellBridge',
  target: 'chrome120',
  minify: true,
} as const

/** What is injected into a window: the bridge with its constants, then the app's own page script on the same terms. */
export function scriptFor(bridge: string, constants: Constants, pageScript: string) {
  return `(() => {${bridge}\nif (shellBridge.install(${JSON.stringify(constants)})) {${pageScript}\n}})()`
}
