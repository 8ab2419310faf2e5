import { existsSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { resolve } from 'node:path'
import type { Constants } from './bridgeConstants.ts'

const sources = {
  'shell-bridge': 'pageBridge.ts',
  'embedded-page': 'embeddedPage.ts',
  'file-dialog': 'file-dialog/main.ts',
}

/**
 * A script of the shell that runs in pages, bundled into one classic script. The build puts them into `page-scripts`;
 * when the program runs from its sources, they are bundled here.
 */
export async function readPageScript(name: keyof typeof sources): Promise<string> {
  const built = resolve(import.meta.dirname, `../page-scripts/${name}.js`)
  if (existsSync(built)) return readFile(built, 'utf8')
  const { build } = await import('esbuild')
  const folder = ['../bridge', '../../src/shell/bridge']
    .map((path) => resolve(import.meta.dirname, path))
    .find(existsSync)
  const result = await build({
    entryPoints: [resolve(folder ?? '', sources[name])],
    bundle: true,
    format: 'iife',
    target: 'chrome120',
    write: false,
  })
  return result.outputFiles[0].text
}

/** What is injected into a window: the bridge with its constants, then the app's own page script on the same terms. */
export function scriptFor(bridge: string, constants: Constants, pageScript: string) {
  return `(() => {
const shellConstants = ${JSON.stringify(constants)}
${bridge}
if (shellConstants.isInstalled) {
${pageScript}
}})()`
}
