import { expect, test } from 'vitest'
import { createDecorator, ServiceRegistry } from './serviceRegistry'

test('dependencies come first, once, in the order in which the constructor takes them', () => {
  const made: string[] = []
  class Clock {
    constructor() {
      made.push('clock')
    }
  }
  @createDecorator(Clock)
  class Bell {
    constructor(readonly clock: Clock) {
      made.push('bell')
    }
  }
  @createDecorator(Bell)
  @createDecorator(Clock)
  class School {
    constructor(
      readonly bell: Bell,
      readonly clock: Clock,
    ) {
      made.push('school')
    }
  }
  const registry = new ServiceRegistry()
  const school = registry.getService(School)
  expect(made).toEqual(['clock', 'bell', 'school'])
  expect(school.bell.clock).toBe(school.clock)
  expect(registry.getService(Bell)).toBe(school.bell)
})

test('after a constructor has thrown, the next request tries it again', () => {
  let isPlugged = false
  class Plug {
    constructor() {
      if (!isPlugged) throw new Error('no current')
    }
  }
  @createDecorator(Plug)
  class Lamp {
    constructor(readonly plug: Plug) {}
  }
  const registry = new ServiceRegistry()
  expect(() => registry.getService(Lamp)).toThrow('no current')
  isPlugged = true
  expect(registry.getService(Lamp).plug).toBeInstanceOf(Plug)
})

test('circles are refused', () => {
  class Hen {}
  class Egg {}
  createDecorator(Egg)(Hen)
  createDecorator(Hen)(Egg)
  expect(() => new ServiceRegistry().getService(Hen)).toThrow('Hen → Egg → Hen')
  expect(() => createDecorator(Hen)(Hen)).toThrow('not inject youself')
})
