import type { Shell } from '@shell/types'

/** Starts the app anew when the first page process that is lost has crashed. Any later loss is left to others. */
export function relaunchAfterCrash(shell: Pick<Shell, 'app' | 'on'>) {
  const off = shell.on('page-gone', (_, reason) => {
    off()
    if (reason !== 'crashed') return
    shell.app.relaunch()
    void shell.app.exit(0)
  })
}
