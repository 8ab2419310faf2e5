/*
 * Puts the app's icon into the tray: a click or the first menu entry opens the app, the second
 * entry quits it after 300 milliseconds.
 */
import type { Shell } from '@shell/types'

export async function createTray({ tray }: Pick<Shell, 'tray'>, icon: string, openApp: () => void, quit: () => void) {
  await tray.show({
    icon,
    tooltip: 'DravoMirabol',
    click: openApp,
    menu: [
      { label: '打开主面板', click: openApp },
      { label: '退出', click: () => setTimeout(quit, 300) },
    ],
  })
}
