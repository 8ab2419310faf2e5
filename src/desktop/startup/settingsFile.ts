import { defaultSettings, type Settings } from '@shared/settings'
import mapValues from 'lodash-es/mapValues.js'
import mergeWith from 'lodash-es/mergeWith.js'
import { z } from 'zod'

/** The file may set what has a default, to a value of the same kind. */
function likeDefault(value: unknown): z.ZodType {
  if (Array.isArray(value)) return z.array(z.string())
  if (typeof value === 'object') return recordOf(mapValues(value as Record<string, unknown>, likeDefault))
  if (typeof value === 'number') return z.number()
  if (typeof value === 'boolean') return z.boolean()
  return z.string()
}

/** A misspelt name must not pass: the demo school would take the place of the server that it means. */
function recordOf(entries: Record<string, z.ZodType>) {
  return z.strictObject(
    mapValues(entries, (entry) => entry.optional()),
    {
      error: ({ code, keys }) =>
        code === 'unrecognized_keys'
          ? `There is no setting "${(keys as string[]).join('", "')}". Choose from: ${Object.keys(entries).join(', ')}`
          : undefined,
    },
  )
}

const record = likeDefault(defaultSettings)
const settingsFile = recordOf({ production: record, test: record, dev: record })

/** A list in the file takes the place of the default one. */
const wholeLists = (_: unknown, given: unknown) => (Array.isArray(given) ? given : undefined)

/** The defaults with what the file says for the run mode. Throws with the reason when the file is wrong. */
export function applySettingsFile(text: string, mode: 'production' | 'test' | 'dev'): Settings {
  const file = settingsFile.safeParse(JSON.parse(text))
  if (!file.success) throw new Error(z.prettifyError(file.error))
  return mergeWith({}, defaultSettings, file.data[mode], wholeLists)
}
