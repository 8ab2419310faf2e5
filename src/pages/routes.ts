import { WindowKey } from '@shared/window-keys'
import type { ComponentType } from 'react'

/** The page of one window, loaded when the window opens. */
export interface PageRoute {
  /** The hash route without "#", as the window's declaration names it. */
  path: string
  /** The key of the window that shows the page. The host page has none. */
  cKey: string
  load: () => Promise<{ default: ComponentType }>
}

/** A row for each window: its page is the module's default export, wrapped by `withWindowProvider`. */
export const pageRoutes: PageRoute[] = [
  { path: '/mix-window', cKey: '', load: () => import('./features/host-page/MixWindowRoot') },
  { path: '/login', cKey: WindowKey.login, load: () => import('./features/login/LoginWindow') },
  {
    path: '/global-message',
    cKey: WindowKey.globalMessage,
    load: () => import('./features/global-message/GlobalMessagePage'),
  },
  { path: '/settings', cKey: WindowKey.settings, load: () => import('./features/settings/SettingsWindow') },
  { path: '/main', cKey: WindowKey.main, load: () => import('./features/main-window/MainWindow') },
  { path: '/control', cKey: WindowKey.control, load: () => import('./features/device-control/DeviceControlWindow') },
  { path: '/aboutus', cKey: WindowKey.aboutus, load: () => import('./features/about/AboutWindow') },
  {
    path: '/manual-update',
    cKey: WindowKey.manualUpdate,
    load: () => import('./features/update/manual/ManualUpdatePage'),
  },
  {
    path: '/linux-panel',
    cKey: WindowKey.linuxPanel,
    load: () => import('./features/linux-panel/task-bar/TaskBar'),
  },
  {
    path: '/linux-start-menu',
    cKey: WindowKey.linuxStartMenu,
    load: () => import('./features/linux-panel/start-menu/StartMenu'),
  },
  ...[WindowKey.linuxContextMenu, WindowKey.linuxStartMenuContextMenu].map((cKey) => ({
    path: '/linux-context-menu',
    cKey,
    load: () => import('./features/linux-panel/context-menu/ContextMenu'),
  })),
  {
    path: '/linux-window-detail',
    cKey: WindowKey.linuxWindowDetail,
    load: () => import('./features/linux-panel/window-detail/WindowDetail'),
  },
  {
    path: '/linux-window-preview',
    cKey: WindowKey.linuxWindowPreview,
    load: () => import('./features/linux-panel/window-preview/WindowPreview'),
  },
  {
    path: '/blackboard-toolbar',
    cKey: WindowKey.blackBoardToolbar,
    load: () => import('./features/board/window/ToolbarWindow'),
  },
  {
    path: '/comments-toolbar',
    cKey: WindowKey.commentsToolbar,
    load: () => import('./features/board/window/ToolbarWindow'),
  },
  { path: '/vx-blackboard', cKey: WindowKey.vxBlackBoard, load: () => import('./features/board/window/BoardWindow') },
  { path: '/vx-comments', cKey: WindowKey.vxComment, load: () => import('./features/board/window/BoardWindow') },
  {
    path: '/teaching-toolbar',
    cKey: WindowKey.teachingToolbar,
    load: () => import('./features/teaching-toolbar/TeachingToolbarWindow'),
  },
  {
    path: '/interaction',
    cKey: WindowKey.interaction,
    load: () => import('./features/interaction/window/InteractionPage'),
  },
  {
    path: '/discussion-board',
    cKey: WindowKey.discussionBoard,
    load: () => import('./features/discussion/window/DiscussionBoardPage'),
  },
  {
    path: '/recordScreen',
    cKey: WindowKey.recordScreen,
    load: () => import('./features/screen-record/RecordScreenPage'),
  },
  {
    path: '/file-preview',
    cKey: WindowKey.filePreview,
    load: () => import('./features/file-preview/FilePreviewPage'),
  },
  {
    path: '/vx-screen-sharing',
    cKey: WindowKey.vxScreenSharing,
    load: () => import('./features/screen-sharing/receiver/ScreenSharingReceiverPage'),
  },
  { path: '/aiLearn', cKey: WindowKey.aiLearn, load: () => import('./features/ai-learning/AiLearnPage') },
]

/**
 * The page of an address such as "#/main?tab=1" or "#/settings/network". A page may route on inside its window;
 * after a reload on such an inner address the window's key still leads to it.
 */
export function findRoute(hash: string, windowKey: string | undefined, routes = pageRoutes): PageRoute | undefined {
  const path = hash.replace(/^#/, '').replace(/\?.*$/, '')
  const isShown = (route: PageRoute) => path === route.path || path.startsWith(`${route.path}/`)
  return routes.find(isShown) ?? routes.find((route) => windowKey !== undefined && route.cKey === windowKey)
}
