import type { PageResponse, RequestRules } from '@shell/types'

/** Lets the platform's cookies be set and sent although its servers are another site than the app's pages. */
export function setCookie(requests: RequestRules, addresses: string[]) {
  for (const urlPattern of addresses) {
    requests.add({ urlPattern, cors: true, onResponse: ({ headers }) => ({ headers: allowOnOtherSites(headers) }) })
  }
}

/** The first cookie decides for all of them: a server that names the attribute in this spelling has set it everywhere. */
export function allowOnOtherSites(headers: PageResponse['headers']): PageResponse['headers'] {
  const isCookie = ({ name }: { name: string }) => name.toLowerCase() === 'set-cookie'
  const first = headers.find(isCookie)
  if (!first || first.value.includes('SameSite=none')) return headers
  return headers.map((header) =>
    isCookie(header) ? { ...header, value: `${header.value}; SameSite=None; Secure` } : header,
  )
}
