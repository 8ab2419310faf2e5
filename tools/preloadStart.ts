import type { Plugin, Rolldown } from 'vite'

/** What the first two pages of the app load once their entry script has run: the host page and the sign-in window. */
const startModules = [
  'src/pages/features/host-page/MixWindowRoot.tsx',
  'src/pages/features/login/LoginWindow.tsx',
  'src/pages/ui-kit/theme/ThemeProvider.tsx',
]
const startAddresses = /^#\/(mix-window|login)/

/**
 * Has the first pages fetch their modules together with the entry script instead of after it. The host page also
 * fetches those of the sign-in window, which then finds them in the memory that both share.
 */
export function preloadStart(): Plugin {
  return {
    name: 'preload-start',
    apply: 'build',
    enforce: 'post',
    generateBundle(_options, bundle) {
      const page = bundle['index.html']
      const chunks = Object.values(bundle).filter((file): file is Rolldown.OutputChunk => file.type === 'chunk')
      // Player and editor are built with the same settings.
      const isApp = chunks.some(({ facadeModuleId }) => facadeModuleId?.endsWith('src/pages/index.html'))
      if (!isApp || page?.type !== 'asset') return
      const files = new Set<string>()
      const add = (chunk: Rolldown.OutputChunk) => {
        if (files.has(chunk.fileName)) return
        files.add(chunk.fileName)
        for (const { fileName } of chunks) if (chunk.imports.includes(fileName)) add(bundle[fileName] as typeof chunk)
      }
      for (const path of startModules) {
        const chunk = chunks.find(({ moduleIds }) => moduleIds.some((id) => id.endsWith(path)))
        if (!chunk) this.error(`${path} is not among the pages. Name the module that has taken its place.`)
        add(chunk)
      }

      const source = `if (${startAddresses}.test(location.hash)) for (const href of ${JSON.stringify([...files])})
  document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', crossOrigin: '', href }))\n`
      const script = this.getFileName(this.emitFile({ type: 'asset', name: 'preload.js', source }))
      page.source = String(page.source).replace('<script ', `<script src="./${script}"></script>\n    <script `)
    },
  }
}
