import { parse, write } from 'sdp-transform'

/** Profiles of H.264 at level 3.1, which ends at 1280 x 720, and the same at level 5.0. */
const levels = { '42e01f': '42e032', '42001f': '420032', '4d001f': '4d0032', '64001f': '640032' }

/** Lets the phone send its screen in full size. */
export function raiseVideoLevel(sdp: string): string {
  const description = parse(sdp)
  for (const format of description.media.find(({ type }) => type === 'video')?.fmtp ?? []) {
    for (const [low, high] of Object.entries(levels)) {
      format.config = format.config.replace(`profile-level-id=${low}`, `profile-level-id=${high}`)
    }
  }
  return write(description)
}
