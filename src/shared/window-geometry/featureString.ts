type FeatureValue = string | number | boolean | null | undefined

/** The feature string of `window.open`. Values that are absent are left out. */
export function objToParams(features: Record<string, FeatureValue>): string {
  return Object.entries(features)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${key}=${value}`)
    .join(',')
}

export function paramsToObj(features: string): Record<string, string> {
  return Object.fromEntries(
    features
      .split(',')
      .filter(Boolean)
      .map((pair) => {
        const [key = '', value = ''] = pair.split('=')
        return [key, value]
      }),
  )
}

/** A record as one value of a feature string: free of "," and "=". */
export const encodeRecord = (record: object | null | undefined) => encodeURIComponent(JSON.stringify(record ?? null))

/** The record in a feature value; none when there is none or it can't be read. */
export function parseObjectFromParams<T extends object>(value: string | undefined): T | undefined {
  if (!value) return undefined
  try {
    return JSON.parse(decodeURIComponent(value)) ?? undefined
  } catch {
    return undefined
  }
}
