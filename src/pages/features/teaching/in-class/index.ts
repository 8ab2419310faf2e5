export { InClassPage } from './InClassPage'
export { DeviceSelectionStore } from './screen-wall/deviceSelectionStore'
export { ThumbnailScreensView } from './full-screen/ThumbnailScreensView'
export { provideInClassPartners, type ActivityEvents } from './inClassPartners'
