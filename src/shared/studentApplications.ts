import { z } from 'zod'
import { fittingEntries } from './fittingEntries'

const maybe = z.string().nullish()

const application = z.object({
  path: z.string(),
  name: z.string().min(1),
  icoPath: maybe,
  isWinApp: z.boolean().nullish(),
})
const process = z.object({ procName: z.string().min(1), sign: z.string(), appName: z.string(), icoPath: maybe })
const violation = process.extend({ teachingDeviceUid: z.string().min(1) })

/** What can be started on a student device, as the device reports it. */
export type StudentApplication = z.output<typeof application>
/** What runs on a student device. */
export type StudentProcess = z.output<typeof process>
/** A student has run what is forbidden. The classroom service names the device. */
export type ReportedViolation = z.output<typeof violation>

/** Without files of other machines: the list of one device decides what starts on all others. */
export const parseApplications = (list: unknown) =>
  fittingEntries(application, list).filter(({ path }) => !namesOtherMachine.test(path))
export const parseProcesses = (list: unknown) => fittingEntries(process, list)
export const parseViolation = (report: unknown): ReportedViolation | undefined => violation.safeParse(report).data

/** Neither a relative path nor one of another machine in the network. */
export const isOwnPath = (path: string) => /^([a-z]:[\\/]|\/(?![\\/]))/i.test(path)

/**
 * A share in the network or an address, also as an argument of a program. Commands, paths with variables or in quotation
 * marks and the names of store applications are the device's own.
 */
const namesOtherMachine = /(^|[\s"'=])([\\/]{2}|\\\?\?\\|(?!shell:appsfolder\\)[a-z][\w+.-]+:)/i
