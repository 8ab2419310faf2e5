type Operations = Record<string, any>

/** The service's own operations under their names, so that a host may take them off the API and call them bare. */
export function forward<Service extends object, Name extends keyof Service & string>(
  service: Service,
  names: readonly Name[],
): Pick<Service, Name> {
  const operations: Operations = {}
  for (const name of names) operations[name] = (...args: unknown[]) => (service as Operations)[name](...args)
  return operations as Pick<Service, Name>
}
