/*
 * The uploader that the pages share; who uses it calls `init` first.
 */
import { AccUploadClient } from '@pages/channels'
import { createWallpaperUploader } from './createWallpaperUploader'

export const wallpaperUploader = createWallpaperUploader(AccUploadClient, (path) => window.pathHelper.baseName(path))
