const anySite = 'http: https:'
const content = `'self' ${anySite} data: blob:`

const shared = {
  'default-src': `'none'`,
  // No text that gets into a page runs: neither in it, nor in an attribute, nor as an address.
  'script-src': `'self'`,
  // Styles of components, and "style" attributes in coursewares.
  'style-src': `'self' 'unsafe-inline'`,
  'font-src': `'self' data:`,
  'img-src': content,
  'media-src': content,
  'frame-src': anySite,
  'base-uri': `'none'`,
  'form-action': `'none'`,
}

const textOf = (policy: Record<string, string>) =>
  Object.entries(policy)
    .map(([name, value]) => `${name} ${value}`)
    .join('; ')

/** For the app's own pages. */
export const appPolicy = textOf({
  ...shared,
  'connect-src': `${content} ws: wss:`,
  'worker-src': `'self'`,
  'frame-ancestors': `'self'`,
})

/** For the pages of other hosts, which the app shows in frames. Workers of libraries may come from their own text. */
export const embeddedPolicy = (appOrigin: string) =>
  textOf({ ...shared, 'connect-src': content, 'worker-src': `'self' blob:`, 'frame-ancestors': appOrigin })

/** For files of this machine. One that is opened as a page does nothing in the app's name. */
export const filePolicy = `default-src 'none'; style-src 'unsafe-inline'; img-src data:; sandbox`
