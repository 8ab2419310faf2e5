import type { MathfieldElement } from 'mathlive'

/** Digits at once after these are an exponent, or the base of a logarithm. What follows them is none of it. */
const digitsInScript = /(?:\^-?|log_?)[\d.]+$/

/**
 * Lets "x^10+1", "log_2x" and "log2x" be typed without going to the exponent and the base and back by hand. Call it with
 * each key before the field takes it.
 */
export function followScripts(field: MathfieldElement): (event: KeyboardEvent) => void {
  let typed = ''
  field.addEventListener('pointerdown', () => (typed = ''))

  return ({ key, ctrlKey, metaKey }) => {
    const before = typed
    if (key.length > 1 || ctrlKey || metaKey) {
      if (key !== 'Shift') typed = key === 'Backspace' ? typed.slice(0, -1) : ''
      return
    }
    typed += key
    const isDigit = /[\d.]/.test(key)
    if (isDigit && before.endsWith('log')) field.executeCommand('moveToSubscript')
    if (!isDigit && digitsInScript.test(before)) field.executeCommand('moveAfterParent')
  }
}
