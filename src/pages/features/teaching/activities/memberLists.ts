import { CallStatus, MemberStatus, type TeachingActivityMember } from '@pages/classroom'

type Members = TeachingActivityMember[]
type Uids = Pick<TeachingActivityMember, 'teachingDeviceUid'>[]

/** What the classroom service and the devices answer, student by student. */
export type StudentsReply =
  | { students?: { teachingDeviceUid: string; status: CallStatus | number }[] }
  | null
  | undefined

export const toUids = (members: Uids) => members.map(({ teachingDeviceUid }) => teachingDeviceUid)
const uidsOf = (members: Uids) => new Set(toUids(members))

export const toDeviceRefs = (members: Uids) => members.map(({ teachingDeviceUid }) => ({ teachingDeviceUid }))

export const findMember = (
  members: Members,
  { teachingDeviceUid }: Pick<TeachingActivityMember, 'teachingDeviceUid'>,
) => members.find((member) => member.teachingDeviceUid === teachingDeviceUid)

export const findPresenter = (members: Members) => members.find(({ isUp }) => isUp)

export function membersAmong(members: Members, chosen: Uids): Members {
  const uids = uidsOf(chosen)
  return members.filter(({ teachingDeviceUid }) => uids.has(teachingDeviceUid))
}

export function membersWithout(members: Members, left: Uids): Members {
  const uids = uidsOf(left)
  return members.filter(({ teachingDeviceUid }) => !uids.has(teachingDeviceUid))
}

export const succeededMembers = (members: Members, reply: StudentsReply) =>
  membersAmong(members, reply?.students?.filter(({ status }) => status === CallStatus.success) ?? [])

/** Those the reply doesn't mention have neither succeeded nor failed. */
export const failedMembers = (members: Members, reply: StudentsReply) =>
  membersAmong(members, reply?.students?.filter(({ status }) => status !== CallStatus.success) ?? [])

export function setMembersStatus(
  members: Members,
  targets: Uids,
  status: MemberStatus,
  predicate: (member: TeachingActivityMember) => boolean = () => true,
): Members {
  const uids = uidsOf(targets)
  return members.map((member) =>
    uids.has(member.teachingDeviceUid) && predicate(member) ? { ...member, status } : member,
  )
}

export const markMembersLeaving = (members: Members) => setMembersStatus(members, members, MemberStatus.leaving)
