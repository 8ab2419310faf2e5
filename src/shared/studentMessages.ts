import { z } from 'zod'

const filled = z.string().min(1)
/** Student apps leave out what they don't know. */
const maybe = z.string().nullish()
/** Whatever a device adds goes no further: nested deeply enough, it would break whoever writes it down. */
const nothing = z.unknown().transform(() => null)

const file = { fileCid: filled, fileName: filled }
/** Some student apps send numbers as text. */
const bytes = z.coerce.number().min(0)
const homeworkName = z.object({ ip: maybe, fileName: maybe })
const progress = z.object({ progress: z.number().min(0).max(1) })
/** Longer than what anybody writes in class. */
const textLimit = 20_000
const latestDate = 8.64e15

/**
 * The one list of what student devices may say, each with the form of its params. What isn't here, or doesn't fit, never
 * reaches a page. No form says who speaks: the classroom service does, beside the message.
 */
export const studentMessageForms = {
  'student.handsUp.request': nothing,
  'student.handsUp.cancel': nothing,

  'student.snapshot.save.success': z.object(file),
  'student.snapshot.save.failed': nothing,

  'student.classroom.interaction.notifySubmitAnswer': z.object({
    interactionUid: filled,
    answer: z.array(z.string()),
  }),

  'student.discussion.sendMessage': z.object({
    message: z.object({
      uid: filled,
      type: z.enum(['1', '2', '3']),
      content: z.string().max(textLimit),
      receiver: z.object({ uid: maybe, name: maybe }).nullish(),
      sender: z.object({ uid: filled, role: filled, avatar: maybe }),
      sendTime: z.number().min(0).max(latestDate),
      showTime: z.boolean().nullish(),
    }),
  }),

  'student.remoteControl.clipboard.receive': z.union([
    z.object({ type: z.literal('text'), data: z.object({ fileCid: filled }) }),
    z.object({ type: z.literal('text'), data: z.object({ text: z.string() }) }),
    z.object({
      type: z.literal('file'),
      data: z.object({ fileArray: z.array(z.object({ ...file, fileSize: bytes })) }),
    }),
  ]),
  'student.remoteControl.clipboard.receiveSuccess': nothing,
  'student.remoteControl.clipboard.receiveFail': nothing,
  'student.remoteControl.clipboard.receiveProgress': progress,
  'student.remoteControl.clipboard.sendProgress': progress,
  'student.remoteControl.clipboard.requestSyncCancel': nothing,

  'student.classActivity.finishLoaded': nothing,

  'student.classWork.notifyReceiveClassWork': z.object({
    resources: z.array(z.object({ ...file, fileSize: bytes })),
  }),
  'student.classWork.notifyDeleteClassWork': z.object({ resources: z.array(homeworkName) }),
  'student.classWork.notifyRenameClassWork': z.object({
    resource: z.object({ ip: maybe, oldName: maybe, newName: maybe }),
  }),
}

type Forms = typeof studentMessageForms
export type StudentMethod = keyof Forms
export type StudentParams<M extends StudentMethod> = z.output<Forms[M]>

/** What a student device says to the teacher. The method tells the form of the params. */
export type StudentMessage = { [M in StudentMethod]: { method: M; params: StudentParams<M> } }[StudentMethod]

export const isStudentMethod = (method: unknown): method is StudentMethod =>
  typeof method === 'string' && Object.hasOwn(studentMessageForms, method)

/** Throws, saying what is wrong. */
export function parseStudentMessage(data: unknown): StudentMessage {
  const { method, params } = (data ?? {}) as { method?: unknown; params?: unknown }
  if (!isStudentMethod(method)) throw new Error('No such message.')
  const parsed = studentMessageForms[method].safeParse(params)
  if (!parsed.success) throw new Error(z.prettifyError(parsed.error))
  return { method, params: parsed.data } as StudentMessage
}
