/**
 * Binds functions read from the page to the page's global object and returns other values, bound
 * functions and constructors untouched. Each function gets one cached copy, so repeated reads give
 * the same one.
 */
type AnyFunction = (...args: unknown[]) => unknown

const boundFunctions = new WeakMap<AnyFunction, AnyFunction>()

function isConstructor(value: AnyFunction): boolean {
  const members = value.prototype ? Object.getOwnPropertyNames(value.prototype) : []
  // An ordinary function's prototype holds just "constructor"; more names mean methods.
  if (members.length > 1) return true
  return /^(class\b|function\s+[A-Z])/.test(Function.prototype.toString.call(value))
}

const isBound = (value: AnyFunction) => value.name.startsWith('bound ') && !Object.hasOwn(value, 'prototype')

/** Functions of the page, such as timers, refuse to work on another global object than their own. */
export function boundToPage(value: unknown, page: object): unknown {
  if (typeof value !== 'function') return value
  const original = value as AnyFunction
  if (isBound(original) || isConstructor(original)) return original
  let bound = boundFunctions.get(original)
  if (!bound) {
    // bind doesn't carry over a function's own properties, so they are copied.
    bound = Object.assign(original.bind(page) as AnyFunction, original)
    if (Object.hasOwn(original, 'prototype'))
      Object.defineProperty(bound, 'prototype', { value: original.prototype, writable: true })
    // A bound function would otherwise hide the original's source text.
    Object.defineProperty(bound, 'toString', { value: () => Function.prototype.toString.call(original) })
    boundFunctions.set(original, bound)
  }
  return bound
}
