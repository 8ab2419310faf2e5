import { randomUUID } from 'node:crypto'
import type { Routes } from '../../frame/routes'
import { room, studentDevices, teachingDevice, thisComputer, visitingDevice } from '../../school'
import { GatewayFailure } from './gateway'
import type { Teaching, TeachingRecords } from './state'

export const roomsForEverybody = (records: TeachingRecords): Routes => ({
  'GET /room/teaching/v1/unit/:unit/group/info': () => [
    { ...room, groupOrigin: '2', teachingStatus: Object.values(records.teachings).some(teachesIn(room.groupUid)) },
  ],
})

const teachesIn = (groupUid: string) => (teaching: Teaching) => teaching.deviceGroupUid === groupUid

/** Classes being taught right now: their start, life and end, and the devices in them. */
export function teachingRoutes({ teachings }: TeachingRecords): Routes {
  const find = (teachingUid: string) => {
    const teaching = teachings[teachingUid]
    if (!teaching) throw new GatewayFailure('050002', '授课已结束')
    return teaching
  }

  /** The caller's own class doesn't count: the client asks whether somebody else teaches. */
  const taughtElsewhere = (clientId: string | undefined, matches: (teaching: Teaching) => boolean) => {
    const teaching = Object.values(teachings).find((one) => one.teachingClientId !== clientId && matches(one))
    return {
      teachingStatus: teaching !== undefined,
      teachingUid: teaching?.teachingUid ?? '',
      teachingClientId: teaching?.teachingClientId ?? '',
    }
  }

  return {
    'GET /room/teaching/v1/class/:class/teaching/status': ({ params, query }) =>
      taughtElsewhere(query.clientId, (teaching) => teaching.classUid === params.class),
    'GET /room/teaching/v1/deviceGroup/:group/teaching/status': ({ params, query }) =>
      taughtElsewhere(query.clientId, teachesIn(params.group)),
    'GET /room/teaching/v1/user/teaching/status': ({ query }) => taughtElsewhere(query.clientId, () => true),

    'POST /room/teaching/v1/teaching/starting': ({ body }) => {
      if (body.deviceGroupUid !== room.groupUid) throw new GatewayFailure('050001', '该机房没有设备')
      const teachingUid = randomUUID()
      teachings[teachingUid] = {
        teachingUid,
        classUid: body.classUid,
        deviceGroupUid: body.deviceGroupUid,
        teachingClientId: body.teachingClientId,
        temporaryDevices: [],
        unboundDevices: [],
      }
      return teachingUid
    },
    'GET /room/teaching/v1/teaching/:teaching/status': ({ params }) => ({
      teachingStatus: params.teaching in teachings,
    }),
    'PUT /room/teaching/v1/teaching/:teaching': ({ params }) => void find(params.teaching),
    'DELETE /room/teaching/v1/teaching/:teaching': ({ params }) => {
      delete teachings[params.teaching]
    },

    'GET /room/teaching/v1/teaching/:teaching/device': ({ params }) => {
      const { unboundDevices, temporaryDevices } = find(params.teaching)
      return [thisComputer, ...studentDevices, visitingDevice].flatMap((device) => {
        const listed = teachingDevice(device)
        const temporary = temporaryDevices.find(({ clientId }) => clientId === device.clientId)
        if (temporary) return { ...listed, ...nobody, bindStatus: 1, bindUserName: temporary.name }
        if (device === visitingDevice) return []
        return unboundDevices.includes(device.deviceUid) ? { ...listed, ...nobody } : listed
      })
    },
    'POST /room/teaching/v1/teaching/device': ({ body }) => {
      find(body.teachingUid).temporaryDevices.push({ clientId: body.clientId, name: body.bindUserName })
    },
    'DELETE /room/teaching/v1/teaching/device/bind/info/batch': ({ body }) => {
      for (const teaching of Object.values(teachings)) teaching.unboundDevices.push(...body.teachingDeviceUids)
    },
    'POST /room/teaching/v1/teaching/apply/:apply/pass': () => null,
    'POST /room/teaching/v1/teaching/apply/:apply/unpass': () => null,
  }
}

const nobody = { bindStatus: 0, bindUserUid: '', bindUserName: '', bindUserStudentCode: '' }
