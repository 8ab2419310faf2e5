import type { Shell } from '@shell/types'

export async function createTray({ app, tray }: Pick<Shell, 'app' | 'tray'>, icon: string, openApp: () => void) {
  await tray.show({
    icon,
    tooltip: 'DravoMirabol',
    click: openApp,
    menu: [
      { label: '打开主面板', click: openApp },
      { label: '退出', click: () => setTimeout(() => void app.quit(), 300) },
    ],
  })
}
