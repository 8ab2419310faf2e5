import type { Settings } from '@shared/settings'

/** Patterns of every address of the platform's servers, whatever their scheme. */
export function platformAddresses({ platformDomains, servers }: Settings): string[] {
  const domains = platformDomains.flatMap((domain) => [domain, `*.${domain}`])
  const hosts = Object.values(servers).flatMap((address) => (URL.canParse(address) ? [new URL(address).host] : []))
  return [...new Set([...domains, ...hosts])].map((host) => `*://${host}/*`)
}
