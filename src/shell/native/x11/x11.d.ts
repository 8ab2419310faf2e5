// The package has no types; these are the parts of it that the shell uses.
declare module 'x11' {
  export interface XEvent {
    name: string
    wid: number
    atom: number
    x: number
    y: number
    width: number
    height: number
    rawData: Buffer
    [field: string]: any
  }

  export interface XClient {
    AllocID(): number
    on(event: 'event', listener: (event: XEvent) => void): void
    on(event: 'error', listener: (error: Error) => void): void
    on(event: 'end', listener: () => void): void
    require(extension: string, callback: (error: Error | undefined, extension: any) => void): void
    SendClientMessage(
      destination: number,
      window: number,
      type: number,
      format: number,
      data: number[],
      eventMask?: number,
    ): void
    terminate(): void
    /** Every request of the protocol. Those with an answer take a callback as their last argument. */
    [request: string]: any
  }

  export interface XDisplay {
    client: XClient
    screen: { root: number }[]
    min_keycode: number
    max_keycode: number
  }

  export const eventMask: Record<string, number>
  /** Only the default export has the keys: they are loaded when first asked for. */
  const x11: { keySyms: Record<string, { code: number } | undefined> }
  export default x11
  export function createClient(
    options: object,
    callback: (error: Error | undefined, display: XDisplay) => void,
  ): XClient
}
