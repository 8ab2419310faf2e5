import type { LaunchOptions } from '../types.ts'

const always = [
  '--remote-debugging-pipe',
  '--no-first-run',
  '--no-default-browser-check',
  // Covered and hidden windows go on working: the host page of the app is never seen.
  '--disable-background-timer-throttling',
  '--disable-renderer-backgrounding',
  '--disable-backgrounding-occluded-windows',
  '--disable-popup-blocking',
  '--autoplay-policy=no-user-gesture-required',
  // On touch screens a pinch would enlarge the page and a swipe would leave it.
  '--disable-pinch',
  '--overscroll-history-navigation=0',
  // What pages keep in local storage reaches the disk within 1 s instead of 5 s or, after many changes, a minute.
  '--enable-aggressive-domstorage-flushing',
  '--disable-sync',
  '--disable-component-update',
  '--disable-background-networking',
  '--disable-extensions',
  '--hide-crash-restore-bubble',
  '--noerrdialogs',
  '--password-store=basic',
  // With BackgroundResourceFetch the browser compiles every script anew, although it has kept the compiled one.
  '--disable-features=BackgroundResourceFetch,Translate,MediaRouter,GlobalMediaControls,WebRtcHideLocalIpsWithMdns',
  '--lang=zh-CN',
  '--accept-lang=zh-CN,zh',
  // Without it there is no WebGL on machines without a graphics card.
  '--enable-unsafe-swiftshader',
]

export interface Start extends Pick<LaunchOptions, 'headless' | 'extra'> {
  folder: string
  port: number
  /** The first page; the browser shows it in a window without a toolbar. */
  page: string
  /** Whether its windows are reached through the X server, which also stands behind other desktops. */
  onXServer: boolean
}

export function switchesFor({ folder, port, page, headless, onXServer, extra = [] }: Start): string[] {
  return [
    `--user-data-dir=${folder}`,
    `--host-resolver-rules=MAP *.localhost 127.0.0.1:${port}`,
    ...always,
    // Chromium refuses to run as root with its sandbox; the second one hides the warning bar about it.
    ...(process.getuid?.() === 0 ? ['--no-sandbox', '--test-type'] : []),
    ...(onXServer ? ['--ozone-platform=x11'] : []),
    ...(headless ? ['--headless'] : []),
    ...extra,
    `--app=${page}`,
  ]
}
