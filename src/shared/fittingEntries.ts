import type { z } from 'zod'

/** The entries of a list from outside that have their form. One odd entry doesn't take the others along. */
export const fittingEntries = <Entry>(form: z.ZodType<Entry>, list: unknown): Entry[] =>
  (Array.isArray(list) ? list : []).flatMap((entry) => form.safeParse(entry).data ?? [])
