import { defaultSettings, type Settings } from '@shared/settings'
import { readFile } from 'node:fs/promises'

/** The defaults with what the settings file, if there is one, says for the run mode. */
export async function readSettings(path: string | undefined, runmode: string | undefined): Promise<Settings> {
  if (!path) return defaultSettings
  try {
    // Most starts have no settings file and needn't wait for what checks it.
    const { applySettingsFile } = await import('./settingsFile')
    return applySettingsFile(
      await readFile(path, 'utf8'),
      runmode === 'test' || runmode === 'dev' ? runmode : 'production',
    )
  } catch (cause) {
    throw new Error(`The settings file ${path} can't be used:\n${(cause as Error).message}`, { cause })
  }
}
