import { cloneDeep, get } from 'lodash-es'

const instances = new Map<string, object>()

/** A class of which there is one instance under the name, whoever constructs it. */
function asNamedSingleton<Class extends new (...args: never[]) => object>(original: Class, name: string): Class {
  return new Proxy(original, {
    construct(target, args) {
      const instance = instances.get(name) ?? Reflect.construct(target, args)
      instances.set(name, instance)
      return instance
    },
  })
}

class Options {
  private options: Record<string, unknown> = {}

  /** The value at a path with dots, or everything. A copy, unless told otherwise. */
  getOptions(path?: string, isCopy = true): unknown {
    const value = path ? get(this.options, path) : this.options
    return isCopy ? cloneDeep(value) : value
  }

  setOptions(options: Record<string, unknown>) {
    this.options = cloneDeep(options)
  }

  setOption(key: string, value: unknown) {
    this.options[key] = cloneDeep(value)
  }

  getAllOption() {
    return this.options
  }
}

/** What hosts set for the whole page. */
export const OptionMode = asNamedSingleton(Options, 'OptionMode')
