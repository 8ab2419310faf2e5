import react from '@vitejs/plugin-react'
import { resolve } from 'node:path'
import { defineConfig } from 'vite'

const root = resolve(import.meta.dirname, 'src')

/** Settings that the built pages and the tests have in common. */
export const pageSettings = {
  resolve: {
    tsconfigPaths: true,
    // The full build of paper reaches for Node modules; two copies of it would break every path offset.
    alias: [{ find: /^paper$/, replacement: 'paper/dist/paper-core' }],
  },
  worker: { format: 'es' as const },
}

export default defineConfig({
  ...pageSettings,
  root,
  base: './',
  plugins: [react()],
  build: {
    target: 'chrome120',
    outDir: resolve(import.meta.dirname, 'build/pages'),
    emptyOutDir: true,
    chunkSizeWarningLimit: 4000,
    reportCompressedSize: false,
    rolldownOptions: {
      input: { pages: resolve(root, 'pages/index.html') },
      output: { keepNames: true },
    },
  },
})
