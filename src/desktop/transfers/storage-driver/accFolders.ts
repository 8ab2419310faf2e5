import { join } from 'node:path'

/** Everything that has to do with transfers lies in this folder of the user's data. */
export function getBaseCachePath(userData: string) {
  return join(userData, 'acc')
}

/** The storage driver's own folders. */
export function getCachePath(userData: string) {
  const driver = join(getBaseCachePath(userData), 'driver')
  return { file: join(driver, 'caches'), logs: join(driver, 'logs') }
}
