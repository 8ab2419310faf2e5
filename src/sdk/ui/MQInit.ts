import * as formulas from 'mathlive'
import 'mathlive/fonts.css'
import 'mathlive/static.css'

/** Makes the page ready for formulas and for the field they are typed into. May be called more than once. */
export function MQInit() {
  // Its fonts come with the stylesheet, and it makes no sounds.
  const Field = formulas.MathfieldElement as typeof formulas.MathfieldElement | undefined
  if (!Field) return
  Field.fontsDirectory = null
  Field.soundsDirectory = null
}
