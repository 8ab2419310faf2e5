/** What a student device says of itself with its status. */
export interface DeviceFacts {
  appInfo?: { version?: string } & Record<string, unknown>
}

// The compiler asks for every fact.
const names = Object.keys({ appInfo: true } satisfies Record<keyof DeviceFacts, true>) as (keyof DeviceFacts)[]

/** All that is known, to be carried over as a whole. */
export const factsOf = (device?: DeviceFacts): DeviceFacts =>
  Object.fromEntries(names.map((name) => [name, device?.[name]]))
