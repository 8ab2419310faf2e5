import react from '@vitejs/plugin-react'
import { playwright } from '@vitest/browser-playwright'
import { execFileSync } from 'node:child_process'
import { availableParallelism } from 'node:os'
import { resolve } from 'node:path'
import { globSync } from 'tinyglobby'
import { defineConfig } from 'vitest/config'
import { keepModules } from './tools/keepModules.ts'
import { pagePackages } from './tools/page-packages.ts'
import { pageSettings } from './vite.config.ts'

const findChromium = () => execFileSync('sh', ['-c', 'command -v chromium'], { encoding: 'utf8' }).trim()

export default defineConfig(({ mode }) => {
  // `--mode bench` runs the same projects over the benchmarks.
  const kind = mode === 'bench' ? 'bench' : 'test'
  const files = (name: string) => [`{src,standins,tools}/**/*.${name}`]
  const outsideTheCommonPool = [`**/*.browser.${kind}.*`, `**/*.alone.${kind}.*`]

  // Each browser has a clipboard, a focus and a memory of its own, so they can work at the same time. A page keeps the
  // files of all that it has loaded open and crashes at their limit, so none may get more than some fifteen tests.
  const pages = globSync(`{src,standins,tools}/**/*.browser.${kind}.{ts,tsx}`, { cwd: import.meta.dirname }).sort()
  const browserCount = kind === 'bench' ? 1 : Math.ceil(pages.length / 15)
  // Each gets two pieces of the sorted list: the tests of one folder mostly run in one browser, but not all slow ones.
  const pieceStart = (piece: number) => Math.round((piece * pages.length) / browserCount / 2)
  const pieceOf = (piece: number) => pages.slice(pieceStart(piece), pieceStart(piece + 1))
  const browsers = Array.from({ length: browserCount }, (_, browser) => ({
    name: `browser: ${browser + 1}`,
    include: [...pieceOf(browser), ...pieceOf(browser + browserCount)],
    // As many at the same time as there are processors, after all tests without one.
    sequence: { groupOrder: 1 + Math.floor(browser / availableParallelism()) },
  }))

  return {
    ...pageSettings,
    test: {
      reporters: [
        ['default', { summary: false }],
        kind === 'bench' ? './tools/benchmark-reporter.ts' : './tools/closing-line-reporter.ts',
      ],
      fileParallelism: kind === 'test',
      // Room for machines that are busy with other things: a test that passes never waits that long.
      testTimeout: 120_000,
      hookTimeout: 120_000,
      expect: { poll: { timeout: 30_000 } },
      browser: { connectTimeout: 600_000 },
      setupFiles: './tools/patientWaits.ts',
      projects: [
        {
          extends: true,
          test: {
            name: 'node',
            include: files(`${kind}.ts`),
            exclude: outsideTheCommonPool,
            isolate: false,
            pool: 'threads',
            server: { deps: { inline: ['paperjs-offset'] } },
          },
        },
        {
          extends: true,
          test: {
            name: 'dom',
            include: files(`${kind}.tsx`),
            exclude: outsideTheCommonPool,
            environment: 'happy-dom',
            // A dialog or toast that one file leaves open would answer the next one's clicks.
            isolate: true,
            pool: 'threads',
            server: { deps: { inline: ['paperjs-offset'] } },
          },
        },
        {
          extends: true,
          test: { name: 'alone', include: files(`alone.${kind}.ts`), isolate: true, pool: 'threads' },
        },
        {
          extends: true,
          plugins: [react(), keepModules()],
          publicDir: resolve(import.meta.dirname, 'src/sdk/assets/public'),
          // Benchmarks and tests would otherwise rebuild each other's packages.
          cacheDir: `node_modules/.vite/${kind}`,
          optimizeDeps: { noDiscovery: true, include: pagePackages },
          test: {
            name: 'browser',
            fileParallelism: false,
            setupFiles: './tools/settledPages.ts',
            provide: { slowPages: Number(process.env.SLOW_PAGES ?? 1) },
            browser: {
              enabled: true,
              headless: true,
              screenshotFailures: false,
              provider: playwright({
                launchOptions: { executablePath: findChromium() },
                contextOptions: { locale: 'zh-CN', permissions: ['clipboard-read', 'clipboard-write'] },
              }),
              instances: browsers.map((share) => ({
                browser: 'chromium',
                viewport: { width: 1280, height: 800 },
                ...share,
              })),
            },
          },
        },
      ],
    },
  }
})
