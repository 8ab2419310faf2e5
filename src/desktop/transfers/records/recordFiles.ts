import { makeOwnFolder } from '@shell/app/privateFolder'
import { join } from 'node:path'
import { getBaseCachePath } from '../storage-driver/accFolders'

/** The folder of the record files; made when missing. */
function generateBasePath(userData: string) {
  const base = getBaseCachePath(userData)
  const folder = join(base, 'caches/files/records')
  for (const each of [base, folder]) makeOwnFolder(each)
  return folder
}

export const generateDownloadPath = (userData: string) => join(generateBasePath(userData), 'download.json')
export const generateUploadPath = (userData: string) => join(generateBasePath(userData), 'upload.json')
