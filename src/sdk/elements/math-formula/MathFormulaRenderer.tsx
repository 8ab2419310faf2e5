/*
 * Typesets the model's MathML and draws it stretched to the element's box, or a message when there
 * is no layout. The full renderer also fits the element to the formula and offers a button that
 * asks the host for an editor; the pure one does neither. Both share useMathFormula and
 * MathFormulaBox, so they differ only in what they pass on.
 */
import { useMemo, type ReactNode } from 'react'
import { os } from '../../kernel/utils/os'
import { EditButton } from '../edit-button/EditButton'
import { mathFormulaEditEvents } from '../formula/formulaEditEvents'
import { isSupportedFormulaLatex } from '../formula/isSupportedFormulaLatex'
import { layOutFormula, type FormulaLayout } from '../formula/typesetting/layOutFormula'
import { FormulaPicture } from '../formula/view/FormulaPicture'
import { useFormulaFit } from '../formula/view/useFormulaFit'
import type { MathFormulaModel } from './MathFormulaModel'
import { UnsupportedMathFormula } from './UnsupportedMathFormula'

interface MathFormulaViewProps {
  model: MathFormulaModel
}

export function MathFormulaRenderer({ model }: MathFormulaViewProps) {
  const formula = useMathFormula(model)
  useFormulaFit(model, formula, 1)
  const askForEditor = () => {
    // Read when the button is pressed, so the host gets the current formula and colour.
    const { mathML, foreground } = model.data.getSome(['mathML', 'foreground'])
    mathFormulaEditEvents.formulaToEdit.fire({ modelId: model.id, mathML, color: foreground?.color })
  }
  return (
    <MathFormulaBox model={model} formula={formula}>
      {formula && !os.isMobile && <EditButton model={model} onPress={askForEditor} />}
    </MathFormulaBox>
  )
}

/** Thumbnails don't show lines that one brace holds together. */
export function MathFormulaPureRenderer({ model }: MathFormulaViewProps) {
  // A formula whose LaTeX isn't supported is passed on as undefined, which makes the box show the
  // message.
  const formula = useMathFormula(model)
  return (
    <MathFormulaBox model={model} formula={formula && isSupportedFormulaLatex(formula.latex) ? formula : undefined} />
  )
}

function useMathFormula({ data }: MathFormulaModel) {
  const mathML = data.get('mathML')
  // Depends on the MathML alone, so a new size or colour doesn't typeset the formula again.
  return useMemo(() => layOutFormula(mathML, { sideSpace: 280, lineSpace: 360 }), [mathML])
}

interface MathFormulaBoxProps extends MathFormulaViewProps {
  formula?: FormulaLayout
  children?: ReactNode
}

function MathFormulaBox({ model, formula, children }: MathFormulaBoxProps) {
  // The box keeps the element's size even when only the message is shown.
  const { width, height, foreground } = model.data.getSome(['width', 'height', 'foreground'])
  return (
    <div className="orvu-math-formula" style={{ position: 'relative', width, height }}>
      {formula ? (
        <FormulaPicture formula={formula} width={width} height={height} color={foreground?.color} isStretched />
      ) : (
        <UnsupportedMathFormula />
      )}
      {children}
    </div>
  )
}
