import { join } from 'node:path'
import { Control } from '../frame/control'
import { Pace, paced } from '../frame/pace'
import { StandIn } from '../frame/standIn'
import { accountRoutes } from './account'
import { FileTree } from './files/fileTree'
import { ObjectStorage } from './files/objectStorage'
import { previewRoutes } from './files/previews'
import { classRoutes } from './gateway/classes'
import { deviceRoutes, deviceRoutesForEverybody } from './gateway/devices'
import { examRoutes, sampleRoutes, studentExamRoutes } from './gateway/exams'
import { coursewareFileRoutes, fileRoutes, shareRoutes } from './gateway/files'
import { behindGateway } from './gateway/gateway'
import { LessonRecords } from './gateway/lessonRecords'
import { GatewayState } from './gateway/state'
import { roomsForEverybody, teachingRoutes } from './gateway/teaching'
import { transferRecordRoutes } from './gateway/transferRecords'
import { IotLinks } from './iotLinks'
import { MessageCentre } from './message-centre/messageCentre'
import { Records } from '../frame/records'
import { Sessions } from './sessions'
import { newTeacherRecords } from './teacherRecords'
import { webPages } from './webPages'

interface Options {
  /** The teacher's files and papers are still there at the next start. */
  folder?: string
  /** Where the courseware service runs now, if it does. */
  findCoursewareService?: () => string | undefined
}

/** The maker's cloud: account service, REST gateway, message centre, object storage and analytics, at one address. */
export function createCloud({ folder, findCoursewareService = () => undefined }: Options = {}) {
  const control = new Control()
  const state = new GatewayState()
  const iot = new IotLinks()
  const storage = new ObjectStorage(folder && join(folder, 'files'))
  const records = new Records(() => newTeacherRecords(storage), folder)
  const sessions = new Sessions(records.data, records.changed)
  const tree = new FileTree(records.data)
  const lessons = new LessonRecords(tree, storage, records.changed)
  const centre = new MessageCentre(sessions, control)

  return new StandIn(
    {
      name: 'cloud',
      routes: {
        // Files come from a storage that is nearer.
        ...paced(new Pace(100, 400), {
          ...accountRoutes(sessions),
          ...behindGateway(
            sessions,
            records.changed,
            {
              ...deviceRoutes(state, records.data, sessions, iot),
              ...classRoutes(state, records.data, sessions),
              ...teachingRoutes(records.data, sessions, iot),
              ...lessons.routes,
              ...fileRoutes(tree),
              ...shareRoutes(tree),
              ...coursewareFileRoutes(tree, findCoursewareService),
              ...transferRecordRoutes(records.data),
              ...examRoutes(records.data),
            },
            { ...deviceRoutesForEverybody, ...roomsForEverybody(records.data, iot) },
          ),
        }),
        ...storage.routes,
        ...previewRoutes(tree, storage),
        ...sampleRoutes,
        ...studentExamRoutes(records.data, records.changed),
        ...lessons.studentRoutes,
        ...webPages,
        /** Pushes any message to a user's clients, or drops their links. */
        'POST /control/im': ({ body: { drop, ...push } }) => {
          if (drop) centre.dropLinks(push.uid)
          else return { receivers: centre.push(push) }
          return {}
        },
        'POST /mervik/agent/api/app/v2/report': () => ({}),
      },
      sockets: { '/im': centre.connect },
      envelope({ code = 0, message = '', data = null }, path) {
        const isAccount = !path.includes('-gateway/')
        return isAccount ? { statusCode: Number(code), message, data } : { code, message, data }
      },
      set({ tokens, staleDeviceTokens, iotLinks, devicesOff }) {
        if (tokens) sessions.keepOnly(tokens)
        if (staleDeviceTokens) sessions.staleDeviceTokens = new Set(staleDeviceTokens)
        if (iotLinks) iot.join(iotLinks)
        if (devicesOff) state.devicesOff = new Set(devicesOff)
      },
      onClose() {
        records.write()
        storage.close()
      },
    },
    control,
  )
}
