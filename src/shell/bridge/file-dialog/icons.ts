import { arrowUpPath, filePath, folderPath, folderPlusPath } from '@shared/iconPaths'

// From the icon set of the pages, drawn in the colour of the text.
const icon = (path: string) =>
  `<svg viewBox="0 0 256 256" fill="currentColor" aria-hidden="true"><path d="${path}"/></svg>`

export const icons = {
  folder: icon(folderPath),
  file: icon(filePath),
  up: icon(arrowUpPath),
  newFolder: icon(folderPlusPath),
}
