import { transformToChildWindowKey } from '@shared/window-geometry/names'
import { childWindowFramePrefix } from '@shared/window-keys'

type MarkedPage = Pick<Window, 'name'> & { __cKey__?: string }

/**
 * The key of the window that shows this page, none in the host page. The host page marks a page when it opens it;
 * after a reload that mark comes too late for the page's first code, the frame name is there at once.
 */
export function markWindowKey(page: MarkedPage): string | undefined {
  if (page.name.startsWith(childWindowFramePrefix)) page.__cKey__ ??= transformToChildWindowKey(page.name)
  return page.__cKey__
}

export const ownWindowKey = () => (window as MarkedPage).__cKey__
