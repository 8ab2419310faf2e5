import { postToHost } from './hostMessages'

/** Whoever shows the page writes them into its log. An error in every frame would fill that in minutes. */
const mostTold = 100
const told = new Set<string>()

function tell(...what: unknown[]) {
  const text = what.map((part) => (part instanceof Error ? part.stack : String(part))).join(' ')
  if (told.has(text) || told.size === mostTold) return
  told.add(text)
  postToHost({ type: 'onError', data: text })
}

// An error in a worker has no stack here, but its place.
window.addEventListener('error', ({ error, message, filename, lineno, colno }) =>
  tell('uncaught', error ?? `${message} (${filename}:${lineno}:${colno})`),
)
window.addEventListener('unhandledrejection', ({ reason }) => tell('uncaught', reason))

// Views that can't be drawn and all that the SDK reports end up here.
const print = console.error
console.error = (...what: unknown[]) => {
  print.apply(console, what)
  tell(...what)
}
