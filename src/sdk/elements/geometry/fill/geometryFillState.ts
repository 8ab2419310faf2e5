import { geometryEvents } from '../geometryEvents'

let isFilling = false

/** One for the page: while it is in fill mode, a click on any figure fills it. */
export const geometryFillState = {
  get isGeoFillingMode() {
    return isFilling
  },
  /** Listeners still find the old value here. */
  set isGeoFillingMode(value: boolean) {
    if (value === isFilling) return
    geometryEvents.fireFillStateChanged(value)
    isFilling = value
  },
  geoFillColor: 'rgba(0,0,0,1)',
}
