import type { Plugin } from 'vitest/config'

/** Each test file loads hundreds of modules. Pages keep them for the files that follow, as nothing changes during a run. */
export function keepModules(): Plugin {
  let mayChange = false
  return {
    name: 'keep-modules',
    configureVitest: ({ vitest }) => void (mayChange = vitest.config.watch),
    configureServer({ middlewares }) {
      middlewares.use((request, response, next) => {
        if (!mayChange && /^\/(src|standins|tools)\//.test(request.url!)) {
          const setHeader = response.setHeader.bind(response)
          response.setHeader = (name, value) => setHeader(name, name === 'Cache-Control' ? 'max-age=3600' : value)
        }
        next()
      })
    },
  }
}
