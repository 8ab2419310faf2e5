export { InClassPage } from './InClassPage'
export { DeviceSelectionStore } from './screen-wall/deviceSelectionStore'
