export { InClassPage } from './InClassPage'
export { DeviceSelectionStore } from './screen-wall/deviceSelectionStore'
export { ThumbnailScreensView } from './full-screen/ThumbnailScreensView'
export { HomeworkCollectDetailModal } from './notices/HomeworkCollectDetailModal'
