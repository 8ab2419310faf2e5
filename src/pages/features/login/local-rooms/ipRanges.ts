/** The network's half of an address and the computer's: "10.0.3.4" is ["10.0", "3.4"]. */
export function splitAddress(address = ''): [prefix: string, suffix: string] {
  const parts = address.split('.')
  return [parts.slice(0, 2).join('.'), parts.slice(2).join('.')]
}

/** For sorting: 10.0.0.9 comes before 10.0.0.10. */
export function addressValue(address: string): number {
  return address.split('.').reduce((value, octet) => value * 256 + Number(octet), 0)
}
