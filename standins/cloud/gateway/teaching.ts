/*
 * Answers the requests by which a computer lists rooms, starts a class, looks after its devices
 * and ends it. The handlers share one record of running classes: starting adds an entry under a
 * fresh uid, and later requests name that uid to find or remove it. A start that collides with a
 * running class also sets off a take-over question, whose outcome comes back through the pass and
 * unpass routes. Removal goes through one local function, so that the record and the open
 * questions stay in step.
 */
import { randomUUID } from 'node:crypto'
import type { Routes } from '../../frame/routes'
import { room, rooms, teachingDevice, virtualClass, visitingDevice } from '../../school'
import type { IotLinks } from '../iotLinks'
import type { Sessions } from '../sessions'
import { GatewayFailure } from './gateway'
import type { Teaching, TeachingRecords } from './state'
import { TakeOvers } from './takeOvers'

/** The second room opens when a second client joins. Until then teachers needn't choose. */
export const roomsForEverybody = (records: TeachingRecords, iot: IotLinks): Routes => ({
  'GET /room/teaching/v1/unit/:unit/group/info': () =>
    rooms
      .filter((listed) => listed === room || iot.has(listed.computer.clientId))
      .map(({ groupUid, groupName }) => ({
        groupUid,
        groupName,
        groupOrigin: '2',
        teachingStatus: Object.values(records.teachings).some(teachesIn(groupUid)),
      })),
})

/**
 * Takes the room first and the class second, so the result can be handed straight to `some` or
 * used as the `matches` of `taughtElsewhere`.
 */
const teachesIn = (groupUid: string) => (teaching: Teaching) => teaching.deviceGroupUid === groupUid

/** Classes being taught right now: their start, life and end, and the devices in them. */
export function teachingRoutes({ teachings }: TeachingRecords, sessions: Sessions, iot: IotLinks): Routes {
  // `end` is wrapped in an arrow function because it is declared only below; it is looked up when
  // a question goes unheard, not here.
  const takeOvers = new TakeOvers(iot, (teachingUid) => end(teachingUid))
  // Ending a class twice does no harm: the second `delete` finds nothing and no question matches
  // any more.
  const end = (teachingUid: string) => {
    delete teachings[teachingUid]
    takeOvers.handleEnd(teachingUid)
  }
  // For requests that make sense only while the class runs. The computer gets code 050002 once the
  // entry is gone, for instance after its class was ended from elsewhere.
  const find = (teachingUid: string) => {
    const teaching = teachings[teachingUid]
    if (!teaching) throw new GatewayFailure('050002', '授课已结束')
    return teaching
  }

  /** The caller's own class doesn't count: the client asks whether somebody else teaches. */
  const taughtElsewhere = (clientId: string | undefined, matches: (teaching: Teaching) => boolean) => {
    // Without a client id in the query nothing is left out, so every running class that matches
    // counts.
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
    'GET /room/teaching/v1/user/teaching/status': ({ query, headers }) =>
      taughtElsewhere(query.clientId, ({ teacherUid }) => teacherUid === sessions.teacherOf(headers)!.uid),

    'POST /room/teaching/v1/teaching/starting': ({ body, headers }) => {
      const { classUid, deviceGroupUid, teachingClientId } = body
      // Checked before anything changes, so a start with an unknown room leaves running classes
      // alone.
      if (!rooms.some(({ groupUid }) => groupUid === deviceGroupUid)) {
        throw new GatewayFailure('050001', '该机房没有设备')
      }
      const begun: Teaching = {
        teachingUid: randomUUID(),
        classUid,
        deviceGroupUid,
        teachingClientId,
        teacherUid: sessions.teacherOf(headers)!.uid,
        temporaryDevices: [],
        unboundDevices: [],
      }
      // `begun` isn't entered yet, so it can't be compared with itself. `Object.values` gives a
      // fixed list, so `end` may delete entries during the loop.
      for (const running of Object.values(teachings)) {
        // A computer teaches one class. An earlier one was left behind.
        if (running.teachingClientId === teachingClientId) end(running.teachingUid)
        else if (running.classUid === classUid || running.teacherUid === begun.teacherUid) {
          // Not awaited, so the start is answered without waiting for the other teacher. Until one
          // side ends its class, both stay in the record. If the earlier computer can't be
          // reached, `ask` ends the earlier class.
          void takeOvers.ask(running, begun)
        }
      }
      teachings[begun.teachingUid] = begun
      return begun.teachingUid
    },
    'GET /room/teaching/v1/teaching/:teaching/status': ({ params }) => ({
      teachingStatus: params.teaching in teachings,
    }),
    'PUT /room/teaching/v1/teaching/:teaching': ({ params }) => void find(params.teaching),
    'DELETE /room/teaching/v1/teaching/:teaching': ({ params }) => end(params.teaching),

    'GET /room/teaching/v1/teaching/:teaching/device': ({ params }) => {
      const { unboundDevices, temporaryDevices, deviceGroupUid, classUid } = find(params.teaching)
      // The room was checked at the start of the class, so this lookup relies on `rooms` still
      // holding it.
      const { computer, studentDevices } = rooms.find(({ groupUid }) => groupUid === deviceGroupUid)!
      return [computer, ...studentDevices, visitingDevice].flatMap((device) => {
        const listed = teachingDevice(device, params.teaching, device === computer)
        const temporary = temporaryDevices.find(({ clientId }) => clientId === device.clientId)
        // This comes before the next two checks, so a device let in for this class is listed under
        // its temporary name even if it is the visiting one or was unbound. The order of the
        // spreads matters too: `nobody` clears the student, then status and name are set again.
        if (temporary) return { ...listed, ...nobody, bindStatus: 1, bindUserName: temporary.name }
        if (device === visitingDevice) return []
        // In the virtual class no device shows a student; in other classes only the unbound
        // devices lose theirs.
        const isFree = classUid === virtualClass.classUid || unboundDevices.includes(listed.teachingDeviceUid)
        return isFree ? { ...listed, ...nobody } : listed
      })
    },
    'POST /room/teaching/v1/teaching/device': ({ body }) => {
      find(body.teachingUid).temporaryDevices.push({ clientId: body.clientId, name: body.bindUserName })
    },
    'DELETE /room/teaching/v1/teaching/device/bind/info/batch': ({ body }) => {
      // The request names devices but no class, so the uids go to each running class. In a class
      // without such a device they match nothing.
      for (const teaching of Object.values(teachings)) teaching.unboundDevices.push(...body.teachingDeviceUids)
    },
    'POST /room/teaching/v1/teaching/apply/:apply/pass': ({ params }) => takeOvers.answer(params.apply, true),
    'POST /room/teaching/v1/teaching/apply/:apply/unpass': ({ params }) => takeOvers.answer(params.apply, false),
  }
}

/**
 * Spread over a listed device to blank its student, so it has to come after `listed`.
 */
const nobody = { bindStatus: 0, bindUserUid: '', bindUserName: '', bindUserStudentCode: '' }
