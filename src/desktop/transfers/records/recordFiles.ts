import { mkdirSync } from 'node:fs'
import { join } from 'node:path'
import { getBaseCachePath } from '../storage-driver/accFolders'

/** The folder of the record files; made when missing. */
function generateBasePath(userData: string) {
  const folder = join(getBaseCachePath(userData), 'caches/files/records')
  mkdirSync(folder, { recursive: true })
  return folder
}

export const generateDownloadPath = (userData: string) => join(generateBasePath(userData), 'download.json')
export const generateUploadPath = (userData: string) => join(generateBasePath(userData), 'upload.json')
