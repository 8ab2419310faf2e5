import { parse, stringify } from 'devalue'

// Runs in pages and in the desktop process alike.

const isError = (value: unknown) => Object.prototype.toString.call(value) === '[object Error]'

/** Text that keeps what JSON loses: `undefined`, NaN, dates, maps, sets, bytes, errors. */
export function encode(value: unknown): string {
  return stringify(value, {
    Error: (each: any) => isError(each) && { name: each.name, message: each.message, stack: each.stack },
  })
}

export function decode(text: string): any {
  return parse(text, {
    Error: ({ name, message, stack }) => Object.assign(new Error(message), { name, stack }),
  })
}
