import { createRequire } from 'node:module'
import { whenParentEnds } from '../frame/runAlone'

/**
 * The clipboard watcher: prints a line each time a program puts something on the clipboard of the X display.
 * The parent reads nothing else.
 */
const x11 = createRequire(import.meta.url)('x11')

whenParentEnds(() => process.exit(0))

const fail = (error: Error) => {
  console.error(`The clipboard can't be watched: ${error.message}`)
  process.exit(1)
}

x11
  .createClient((error: Error | undefined, display: any) => {
    if (error) return fail(error)
    const { client: X, screen } = display
    X.require('fixes', (missing: Error | undefined, fixes: any) => {
      if (missing) return fail(missing)
      X.InternAtom(false, 'CLIPBOARD', (_: unknown, clipboard: number) => {
        fixes.SelectSelectionInput(screen[0].root, clipboard, fixes.SelectionEventMask.SetSelectionOwner)
        X.on('event', ({ name }: { name: string }) => {
          if (name === 'SelectionNotify') console.log('CLIPBOARD_CHANGE')
        })
      })
    })
  })
  .on('error', fail)
