import { Emitter } from '../../kernel/base/Emitter'

interface StatusChange {
  status: boolean
}

const fillStateChanged = new Emitter<StatusChange>()
const markingStatusChange = new Emitter<StatusChange>()

/** What hosts hear of filling and labelling. */
export const geometryEvents = {
  onFillStateChanged: fillStateChanged.event,
  onMarkingStatusChange: markingStatusChange.event,
  fireFillStateChanged: (status: boolean) => fillStateChanged.fire({ status }),
  fireMarkingStatusChange: (status: boolean) => markingStatusChange.fire({ status }),
}
