import { type AppWindow, WindowKey } from '@shared/window-keys'
import type { ComponentType } from 'react'

interface WindowPage {
  /** The hash route without "#". */
  path: string
  load: () => Promise<{ default: ComponentType }>
}

/** The page of one window, loaded when the window opens. */
export interface PageRoute extends WindowPage {
  /** The key of the window that shows the page. The host page has none. */
  cKey: string
}

/** A row for each window: its page is the module's default export, wrapped by `withWindowProvider`. */
export const windowPages: Record<AppWindow, WindowPage> = {
  [WindowKey.login]: { path: '/login', load: () => import('./features/login/LoginWindow') },
  [WindowKey.globalMessage]: {
    path: '/global-message',
    load: () => import('./features/global-message/GlobalMessagePage'),
  },
  [WindowKey.settings]: { path: '/settings', load: () => import('./features/settings/SettingsWindow') },
  [WindowKey.main]: { path: '/main', load: () => import('./features/main-window/MainWindow') },
  [WindowKey.control]: { path: '/control', load: () => import('./features/device-control/DeviceControlWindow') },
  [WindowKey.aboutus]: { path: '/aboutus', load: () => import('./features/about/AboutWindow') },
  [WindowKey.manualUpdate]: { path: '/manual-update', load: () => import('./features/update/manual/ManualUpdatePage') },
  [WindowKey.linuxPanel]: { path: '/linux-panel', load: () => import('./features/linux-panel/task-bar/TaskBar') },
  [WindowKey.linuxStartMenu]: {
    path: '/linux-start-menu',
    load: () => import('./features/linux-panel/start-menu/StartMenu'),
  },
  [WindowKey.linuxContextMenu]: {
    path: '/linux-context-menu',
    load: () => import('./features/linux-panel/context-menu/ContextMenu'),
  },
  [WindowKey.linuxStartMenuContextMenu]: {
    path: '/linux-context-menu',
    load: () => import('./features/linux-panel/context-menu/ContextMenu'),
  },
  [WindowKey.linuxWindowDetail]: {
    path: '/linux-window-detail',
    load: () => import('./features/linux-panel/window-detail/WindowDetail'),
  },
  [WindowKey.linuxWindowPreview]: {
    path: '/linux-window-preview',
    load: () => import('./features/linux-panel/window-preview/WindowPreview'),
  },
  [WindowKey.blackBoardToolbar]: {
    path: '/blackboard-toolbar',
    load: () => import('./features/board/window/ToolbarWindow'),
  },
  [WindowKey.commentsToolbar]: {
    path: '/comments-toolbar',
    load: () => import('./features/board/window/ToolbarWindow'),
  },
  [WindowKey.vxBlackBoard]: { path: '/vx-blackboard', load: () => import('./features/board/window/BoardWindow') },
  [WindowKey.vxComment]: { path: '/vx-comments', load: () => import('./features/board/window/BoardWindow') },
  [WindowKey.teachingToolbar]: {
    path: '/teaching-toolbar',
    load: () => import('./features/teaching-toolbar/TeachingToolbarWindow'),
  },
  [WindowKey.interaction]: {
    path: '/interaction',
    load: () => import('./features/interaction/window/InteractionPage'),
  },
  [WindowKey.discussionBoard]: {
    path: '/discussion-board',
    load: () => import('./features/discussion/window/DiscussionBoardPage'),
  },
  [WindowKey.recordScreen]: { path: '/recordScreen', load: () => import('./features/screen-record/RecordScreenPage') },
  [WindowKey.filePreview]: { path: '/file-preview', load: () => import('./features/file-preview/FilePreviewPage') },
  [WindowKey.vxScreenSharing]: {
    path: '/vx-screen-sharing',
    load: () => import('./features/screen-sharing/receiver/ScreenSharingReceiverPage'),
  },
  [WindowKey.aiLearn]: { path: '/aiLearn', load: () => import('./features/ai-learning/AiLearnPage') },
}

export const pageRoutes: PageRoute[] = [
  { path: '/mix-window', cKey: '', load: () => import('./features/host-page/MixWindowRoot') },
  ...Object.entries(windowPages).map(([cKey, page]) => ({ cKey, ...page })),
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
