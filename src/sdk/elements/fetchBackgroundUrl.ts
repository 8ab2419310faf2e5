import { fetchDownloadUrls } from '../courseware/requests/downloadUrls'
import { orvuDepsContainer } from '../kernel/di/container'
import { ILogService } from '../kernel/ids/ILogService'
import { getBlobFromUrl } from '../kernel/utils/fetchBlob'

/** Where a background picture in the maker's storage can be had. Empty when it can't be. */
export async function fetchBackgroundUrl(name: string): Promise<string> {
  try {
    const [url] = await fetchDownloadUrls([`vellorax5_public/${name}`])
    // The slide takes the picture over from here. Without it there would be no slide.
    if (url) await getBlobFromUrl(url, false)
    return url ?? ''
  } catch (error) {
    orvuDepsContainer.get(ILogService).warn('A background picture was not downloaded.', error)
    return ''
  }
}
