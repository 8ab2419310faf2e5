import type { Plugin } from 'vite'

/** Lets the slices of the medium font stand for all of its bolder weights in the family of the kit. */
export const fontSlices = (): Plugin => ({
  name: 'font-slices',
  enforce: 'pre',
  transform: {
    filter: { id: /noto-sans-sc[\\/]500\.css$/ },
    handler: (css) =>
      css
        .replaceAll("'Noto Sans SC'", 'CCtype')
        .replaceAll('font-weight: 500', 'font-weight: 500 700')
        // For browsers older than ours.
        .replaceAll(/, url\([^)]*\) format\('woff'\)/g, ''),
  },
})
