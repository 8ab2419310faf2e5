import { build, type BuildOptions } from 'esbuild'
import { existsSync } from 'node:fs'
import { resolve } from 'node:path'
import { globSync } from 'tinyglobby'

const project = resolve(import.meta.dirname, '..')
const find = (pattern: string) => globSync(pattern, { cwd: project })

/** Scripts that run in a page before the page's own code. */
const pageScripts = {
  'shell-bridge': 'src/shell/bridge/pageBridge.ts',
  'embedded-page': 'src/shell/bridge/embeddedPage.ts',
  'file-dialog': 'src/shell/bridge/file-dialog/main.ts',
  bridge: 'src/bridge/main.ts',
}

/**
 * Native packages, and large ones that few runs need. All others become part of the programs: read file by file, they
 * take longer at the start than everything else.
 */
const unbundled = ['sharp', '@napi-rs/keyring', 'esbuild', 'axios', 'mammoth', 'zod', '@sentry/*']

/** Older packages call it, and modules don't have it. */
const requireForPackages = `import { createRequire as requireFrom } from 'node:module'; const require = requireFrom(import.meta.url);`

/** Programs and worker threads that run in Node: `src/desktop/main.ts` becomes `build/desktop/main.js`. */
const forNode = (folder: string, entryPoints: string[], outdir: string): BuildOptions => ({
  entryPoints,
  outdir,
  outbase: folder,
  platform: 'node',
  format: 'esm',
  target: 'node20',
  external: unbundled,
  banner: { js: requireForPackages },
  splitting: true,
  sourcemap: true,
  // Node reads the maps at the start, and the sources lie beside them.
  sourcesContent: false,
  keepNames: true,
})

const forPages = (entryPoint: string, outfile: string): BuildOptions => ({
  entryPoints: [entryPoint],
  outfile,
  platform: 'browser',
  format: 'iife',
  target: 'chrome120',
})

const builds = [
  forNode('src/desktop', find('src/desktop/{main.ts,**/*.worker.ts}'), 'build/desktop'),
  forNode('standins', find('standins/*/main.ts'), 'build/standins'),
  ...Object.entries(pageScripts)
    .filter(([, entry]) => existsSync(resolve(project, entry)))
    .map(([name, entry]) => forPages(entry, `build/page-scripts/${name}.js`)),
]

await Promise.all(
  builds.map((options) => build({ ...options, bundle: true, absWorkingDir: project, logLevel: 'warning' })),
)
