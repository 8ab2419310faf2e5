import { useMemo, type ReactNode } from 'react'
import { EditButton } from '../edit-button/EditButton'
import { chemicalFormulaEditEvents } from '../formula/formulaEditEvents'
import { layOutFormula, type FormulaLayout } from '../formula/typesetting/layOutFormula'
import { FormulaPicture } from '../formula/view/FormulaPicture'
import { useFormulaFit } from '../formula/view/useFormulaFit'
import type { ChemicalFormulaModel } from './ChemicalFormulaModel'
import { formulaBoxClass } from './exportFormulaPicture'
import { UnsupportedChemicalFormula } from './UnsupportedChemicalFormula'

interface ChemicalFormulaViewProps {
  model: ChemicalFormulaModel
}

export function ChemicalFormulaRenderer({ model }: ChemicalFormulaViewProps) {
  const formula = useChemicalFormula(model)
  useFormulaFit(model, formula, 2)
  return (
    <ChemicalFormulaBox model={model} formula={formula}>
      <EditButton model={model} onPress={() => chemicalFormulaEditEvents.formulaToEdit.fire(model.id)} />
    </ChemicalFormulaBox>
  )
}

export function ChemicalFormulaPureRenderer({ model }: ChemicalFormulaViewProps) {
  return <ChemicalFormulaBox model={model} formula={useChemicalFormula(model)} />
}

function useChemicalFormula({ data }: ChemicalFormulaModel) {
  const mathML = data.get('mathML')
  return useMemo(() => layOutFormula(mathML, { isUpright: true }), [mathML])
}

interface ChemicalFormulaBoxProps extends ChemicalFormulaViewProps {
  formula?: FormulaLayout
  children?: ReactNode
}

function ChemicalFormulaBox({ model, formula, children }: ChemicalFormulaBoxProps) {
  const { width, height, foreground } = model.data.getSome(['width', 'height', 'foreground'])
  return (
    <div className={formulaBoxClass(model.id)} style={{ position: 'relative', width, height }}>
      {formula ? (
        <FormulaPicture formula={formula} width={width} height={height} color={foreground?.color} />
      ) : (
        <UnsupportedChemicalFormula />
      )}
      {children}
    </div>
  )
}
