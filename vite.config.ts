import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'
import { fontSlices } from './tools/fontSlices.ts'
import { pagePackages } from './tools/page-packages.ts'
import { preloadStart } from './tools/preloadStart.ts'

/** Settings that the built pages and the tests have in common. */
export const pageSettings = {
  resolve: {
    tsconfigPaths: true,
    // The full build of paper reaches for Node modules; two copies of it would break every path offset.
    alias: [{ find: /^paper$/, replacement: 'paper/dist/paper-core' }],
  },
  worker: { format: 'es' as const },
}

/** Builds one folder of `src`, named on the command line, into the folder of the same name under `build`. */
export default defineConfig({
  ...pageSettings,
  base: './',
  plugins: [react(), preloadStart(), fontSlices()],
  // For the galleries and the workbench: packages found only halfway would reload the page again and again.
  optimizeDeps: { noDiscovery: true, include: pagePackages },
  build: {
    target: 'chrome120',
    // The log names files and lines of the source.
    sourcemap: true,
    // Clients that are running still load files of earlier builds; `start` deletes old ones.
    emptyOutDir: false,
    chunkSizeWarningLimit: 4000,
    reportCompressedSize: false,
    rolldownOptions: {
      // A window takes from the kit what it uses, not also the tables and trees of others.
      treeshake: { moduleSideEffects: [{ test: /[\\/]ui-kit[\\/]index\.ts$/, sideEffects: false }] },
      output: {
        keepNames: true,
        codeSplitting: {
          groups: [
            // While lodash loads, it throws and catches errors. For these the browser reads the whole file around it again.
            { name: 'lodash', test: /[\\/]lodash-es[\\/]/ },
          ],
        },
      },
    },
  },
})
