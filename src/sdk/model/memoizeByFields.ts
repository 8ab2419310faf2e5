import type { ModelData } from './ModelData'

interface Memory {
  values: unknown[]
  args: string
  result: object
}

/**
 * Keeps a method's last result for each controller, until one of the named fields of its store changes or the method
 * is called with other arguments. Callers get copies, so they may change what they get.
 */
export function memoizeByFields(fields: readonly string[]) {
  return <Args extends unknown[], Result extends object>(
    _controller: object,
    _name: string,
    descriptor: TypedPropertyDescriptor<(...args: Args) => Result>,
  ) => {
    const compute = descriptor.value!
    const memories = new WeakMap<object, Memory>()
    descriptor.value = function (this: object, ...args: Args): Result {
      const { data } = this as { data: ModelData }
      // Stores replace what changes, so the same value means the same content.
      const values = fields.map((field) => data.getIn(field))
      const argsKey = args.length > 0 ? JSON.stringify(args) : ''
      const memory = memories.get(this)
      if (memory && memory.args === argsKey && memory.values.every((value, index) => value === values[index]))
        return { ...memory.result } as Result
      const result = compute.apply(this, args)
      memories.set(this, { values, args: argsKey, result: { ...result } })
      return result
    }
  }
}
