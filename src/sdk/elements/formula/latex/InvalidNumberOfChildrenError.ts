export class InvalidNumberOfChildrenError extends Error {
  name = 'InvalidNumberOfChildrenError'

  constructor(tag: string, expected: number, actual: number, comparison: 'exactly' | 'at least' = 'exactly') {
    super(`${tag} tag must have ${comparison} ${expected} children. It's actually ${actual}`)
  }
}
