// First, as loggers keep the console that they find.
import './tellErrors'
import './page.css'
import 'lxgw-wenkai-lite-webfont/lxgwwenkailite-regular.css'
import '@sdk/play/fonts/handwriting.css'
import '@sdk/assets/assetClasses'
import '@sdk/play/fonts/icons.css'
import './errorReports'
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { ignoreStrayClicks } from '@shared/ignoreStrayClicks'
import { CoursewarePlayerPage } from './CoursewarePlayerPage'
import { PictureDisplayPage } from './pictures/PictureDisplayPage'
import { PictureInsertionPage } from './pictures/PictureInsertionPage'

/** By "view" in this page's address. */
const otherViews: Partial<Record<string, () => JSX.Element>> = {
  pictures: PictureDisplayPage,
  insertion: PictureInsertionPage,
}
const View = otherViews[new URLSearchParams(location.search).get('view') ?? ''] ?? CoursewarePlayerPage

ignoreStrayClicks(window)

const root = document.getElementById('ROOT')
// The preview sends its request when this page has loaded, and by then somebody must be listening.
if (root) flushSync(() => createRoot(root).render(<View />))
