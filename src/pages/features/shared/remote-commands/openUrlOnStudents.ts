import { WsClient } from '@pages/channels'

/** Opens web pages on student devices. Rejects when the classroom service can't pass it on. */
export const openUrlOnStudents = (command: { students: { teachingDeviceUid: string }[]; urls: { url: string }[] }) =>
  WsClient.call('teacher.remoteControl.openUrl', command)
