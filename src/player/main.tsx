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
import { CoursewarePlayerPage } from './CoursewarePlayerPage'

const root = document.getElementById('ROOT')
// The preview sends its request when this page has loaded, and by then somebody must be listening.
if (root) flushSync(() => createRoot(root).render(<CoursewarePlayerPage />))
