import { FileOpenClient, LoggerClient, SystemClient } from '@pages/channels'
import type { PathArgument } from '@shared/channels/fileOpen'
import { showMessage } from '@pages/ui-kit'

/** Long enough to copy an address. */
const readableMs = 10_000

/** Opens the page in the system's browser. On a machine without one the teacher gets its address. */
export async function openWebPage(url: string): Promise<void> {
  try {
    await SystemClient.openWebUrl(url)
  } catch (error) {
    LoggerClient.warn('openWebPage', url, error)
    showMessage({ msg: `无法打开浏览器，请自行访问：${url}`, type: 'warning', duration: readableMs, closable: true })
  }
}

/** Shows the file in its folder, or says where it lies. */
export async function openFolder(path: PathArgument): Promise<void> {
  try {
    await FileOpenClient.openLocation(path)
  } catch (error) {
    LoggerClient.warn('openFolder', path, error)
    tellPlace('文件夹', path)
  }
}

/** Says why a file did not open. It may be there, on a machine without a program for it. */
export async function tellUnopened(path: string, tellMissing: () => void): Promise<void> {
  const isThere = await FileOpenClient.existsSync(path).catch(() => false)
  if (isThere) tellPlace('文件', path)
  else tellMissing()
}

const tellPlace = (unopened: '文件' | '文件夹', path: PathArgument) =>
  showMessage({
    msg: `无法打开${unopened}，文件位于：${[path].flat().join('/')}`,
    type: 'warning',
    duration: readableMs,
    closable: true,
  })
