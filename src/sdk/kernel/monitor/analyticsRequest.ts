/** The service takes requests only that are signed with the pair it knows. */
export interface AnalyticsSignature {
  salt: string
  multiplier: number
}

let signature: AnalyticsSignature = { salt: '', multiplier: 31 }

/** For all analytics of the page. */
export function setAnalyticsSignature(pair: AnalyticsSignature) {
  signature = pair
}

export interface AnalyticsEvent {
  $code: string
  /** Milliseconds. */
  $ts: number
  [param: string]: unknown
}

export interface AnalyticsBody {
  /** What all events have in common. */
  $cp: Record<string, unknown>
  $sp: AnalyticsEvent[]
}

/** A rolling hash, as a signed 32-bit number. It shows that the request comes from this client; it keeps no secret. */
export function signQuery(query: string, { salt, multiplier } = signature): number {
  let hash = 0
  // By UTF-16 unit, as the service does.
  const text = query + salt
  for (let index = 0; index < text.length; index++) hash = (Math.imul(hash, multiplier) + text.charCodeAt(index)) | 0
  return hash
}

export function analyticsUrl(reportUrl: string, appId: string, body: AnalyticsBody, now = Date.now()): string {
  const query =
    `X-Mervik-Appid=${appId}&X-Mervik-Ver=ev_2.0&X-Mervik-Time=${now}` +
    `&body=${encodeURIComponent(JSON.stringify(body))}`
  return `${reportUrl}?${query}&sign=${signQuery(query)}`
}

/** Images under way. Nothing else refers to them, and one that is collected is never sent. */
const underWay = new Set<HTMLImageElement>()

/** Sent as a picture, which needs no answer and no permission. */
export function sendAnalytics(url: string) {
  const image = new Image()
  underWay.add(image)
  const forget = () => underWay.delete(image)
  for (const outcome of ['load', 'error', 'abort']) image.addEventListener(outcome, forget, { once: true })
  image.src = url
}
