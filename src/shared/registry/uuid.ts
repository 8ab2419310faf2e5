import { nanoid } from 'nanoid'

/** A random identifier of 10 URL-safe characters. */
export function uuid(): string {
  return nanoid(10)
}
