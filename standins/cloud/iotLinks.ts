/** Carries the cloud's commands to the teachers' computers, whose classroom services have joined. */
export class IotLinks {
  private readonly links = new Map<string, string>()

  /** Addresses of classroom services by the client id of their computer. One that leaves has none. */
  join(links: Record<string, string | null>) {
    for (const [clientId, url] of Object.entries(links)) {
      if (url) this.links.set(clientId, url)
      else this.links.delete(clientId)
    }
  }

  has(clientId: string) {
    return this.links.has(clientId)
  }

  /** False when nobody is there. */
  async send(clientId: string, method: string, params: object = {}): Promise<boolean> {
    const url = this.links.get(clientId)
    if (!url) return false
    const body = JSON.stringify({ method, params })
    return fetch(`${url}/control/iot`, { method: 'POST', body }).then(
      ({ ok }) => ok,
      () => false,
    )
  }
}
