import type { Routes } from '../../frame/routes'
import { room, type SchoolDevice, studentDevices, thisComputer, unit } from '../../school'
import type { GatewayState } from './state'

const listedDevice = (device: SchoolDevice) => ({
  deviceUid: device.deviceUid,
  clientId: device.clientId,
  mac: device.netInfos[0].mac,
  ipAddress: device.netInfos[0].ipAddress,
  deviceName: device.deviceName,
  osName: device.osName,
  netInfos: device.netInfos,
  seatCode: device.seatCode,
  code: device.seatCode,
})

/** Computers of the school: where this one belongs, and who is in its room. */
export const deviceRoutesForEverybody: Routes = {
  'GET /device/common/v1/device/:id/bind/info': () => ({
    unitId: unit.unitId,
    unitName: unit.unitName,
    groupUid: room.groupUid,
    groupName: room.groupName,
    bindStatus: 1,
    ipAddress: thisComputer.netInfos[0].ipAddress,
    superManagerInfo: { userName: unit.managerName },
  }),
  'GET /device/common/v1/group/:group/device/all': () => [thisComputer, ...studentDevices].map(listedDevice),
}

export const deviceRoutes = (state: GatewayState): Routes => ({
  'POST /device/common/v1/device/powerstatus/check': ({ body }) =>
    body.deviceUids.map((deviceUid: string) => ({ deviceUid, powerStatus: !state.devicesOff.has(deviceUid) })),
  'POST /desktop-gateway/v1/device/:id/unit': () => null,
  'POST /user/common/v1/device/:id/login/record': ({ params }) => {
    const clientId = state.signedInElsewhere ?? params.id
    return { clientId, hasLogin: state.signedInElsewhere !== undefined }
  },
  'DELETE /user/common/v2/device/:id/login': () => {
    state.signedInElsewhere = undefined
  },
})
