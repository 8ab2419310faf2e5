import type { InteractionInfo } from './createInteractionState'

/** The students who have the card and haven't answered. */
export function getUnanswered({ students, totalStudents }: InteractionInfo) {
  const answered = new Set(students.map(({ uid }) => uid))
  return totalStudents.filter(({ uid }) => !answered.has(uid))
}
