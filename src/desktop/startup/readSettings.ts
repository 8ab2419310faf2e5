import { defaultSettings, type Settings } from '@shared/settings'
import { merge } from 'lodash-es'
import { readFileSync } from 'node:fs'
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
    companionFolder: z.string().optional(),
    discoveryFolder: z.string().optional(),
  }),
)

/** The defaults with what the settings file says for the run mode. */
export function readSettings(path: string | undefined, runmode: string | undefined): Settings {
  if (!path) return structuredClone(defaultSettings)
  const mode = runmode === 'test' || runmode === 'dev' ? runmode : 'production'
  try {
    return merge({}, defaultSettings, settingsFile.parse(JSON.parse(readFileSync(path, 'utf8')))[mode])
  } catch (cause) {
    const reason = cause instanceof z.ZodError ? z.prettifyError(cause) : (cause as Error).message
    throw new Error(`The settings file ${path} can't be used. ${reason}`, { cause })
  }
}
