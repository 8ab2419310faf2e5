/** The page's error-reporting client, of which the SDK uses no more than this. */
export interface ErrorClient {
  addBreadcrumb(breadcrumb: { category: string; message: string; data: unknown; level: string }): void
  captureException(error: unknown, context?: { tags: Record<string, string | number> }): void
}

let client: ErrorClient | undefined

/** The page that starts the SDK lends it its client, or none. */
export function connectErrorClient(pageClient: ErrorClient | undefined) {
  client = pageClient
}

export function errorClient() {
  return client
}
