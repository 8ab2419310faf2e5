const MAIN_SITE = 'youtube.com'
const shortLink = /youtu\.be\/([\w|-]+)/

export interface YouTubeLink {
  videoId: string
  /** Seconds. */
  startTime: number
}

/** Nothing when the address doesn't lead to a video there. */
export function parseYouTubeLink(address: string): YouTubeLink | undefined {
  const query = new URLSearchParams(address.split('?')[1])
  const videoId = address.includes(MAIN_SITE) ? query.get('v') : shortLink.exec(address)?.[1]
  return videoId ? { videoId, startTime: Number(query.get('t')) || 0 } : undefined
}
