import { z } from 'zod'
import type { DeviceFacts } from './deviceFacts'
import { fittingEntries } from './fittingEntries'

const filled = z.string().min(1)

/** The device itself says this, and nothing of the link hangs on it. */
const facts = {
  appInfo: z.looseObject({ version: z.string().optional() }).optional().catch(undefined),
} satisfies { [Name in keyof Required<DeviceFacts>]: z.ZodType<DeviceFacts[Name]> }

/** Some devices have an empty uid. */
const deviceStatus = z.object({ teachingDeviceUid: z.string(), status: z.number(), ...facts })

/** What the classroom service pushes about student devices. Part of it are the devices' own words. */
const forms = {
  'classroom.management.notifyStudentStatus': z.object({
    students: z.array(z.unknown()).transform((students) => fittingEntries(deviceStatus, students)),
  }),
  'teacher.device.addStudentNotify': deviceStatus,
  'classroom.management.notifyStudentBindDeviceLocal': z.object({
    teachingDeviceUid: filled,
    bindUserUid: filled,
    bindUserName: z.string(),
    // Goes back as it came.
    requestId: z.custom<string>(),
  }),
}

type Forms = typeof forms
export type DeviceReport = { [M in keyof Forms]: { method: M; param: z.output<Forms[M]> } }[keyof Forms]

/** Nothing when the push is about something else, or isn't in its form. */
export function parseDeviceReport(push: { method: string; param?: unknown } | undefined): DeviceReport | undefined {
  if (!push || !Object.hasOwn(forms, push.method)) return undefined
  const method = push.method as keyof Forms
  const parsed = forms[method].safeParse(push.param)
  return parsed.success ? ({ method, param: parsed.data } as DeviceReport) : undefined
}
