import { defaultSettings, type Settings } from '@shared/settings'
import mergeWith from 'lodash-es/mergeWith.js'
import { z } from 'zod'

const addresses = z.record(z.string(), z.string()).optional()
const settingsFile = z.partialRecord(
  z.enum(['production', 'test', 'dev']),
  z.strictObject({
    servers: addresses,
    ids: addresses,
    storage: addresses,
    platformDomains: z.array(z.string()).optional(),
    refererOrigin: z.string().optional(),
    requestKey: z.string().optional(),
    crashReports: z.string().optional(),
    notices: z.strictObject({ forcedUpdate: z.string().optional(), legal: z.array(z.string()).optional() }).optional(),
    companionFolder: z.string().optional(),
    discoveryFolder: z.string().optional(),
  }),
)

/** A list in the file takes the place of the default one. */
const wholeLists = (_: unknown, given: unknown) => (Array.isArray(given) ? given : undefined)

/** The defaults with what the file says for the run mode. Throws with the reason when the file is wrong. */
export function applySettingsFile(text: string, mode: 'production' | 'test' | 'dev'): Settings {
  const file = settingsFile.safeParse(JSON.parse(text))
  if (!file.success) throw new Error(z.prettifyError(file.error))
  return mergeWith({}, defaultSettings, file.data[mode], wholeLists)
}
