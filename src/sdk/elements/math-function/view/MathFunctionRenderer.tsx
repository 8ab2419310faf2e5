import { useCallback, useContext, useRef, useState } from 'react'
import { useIsOnlySelected } from '../../../editing/selection/useIsOnlySelected'
import { ContainerLoadedContext } from '../../../kernel/container/containerContexts'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { II18ner } from '../../../kernel/ids/II18ner'
import { usePressShield } from '../../../ui/usePressShield'
import { useIsMoving } from '../../edit-button/EditButton'
import { toStoredPlotView } from '../chart/plotView'
import { MathFunctionEditor } from '../editor/MathFunctionEditor'
import { MathFunctionIcon } from '../MathFunctionIcon'
import type { MathFunctionModel } from '../MathFunctionModel'
import { displayFunctions } from './displayFunctions'
import { PlotWithFormulas } from './PlotWithFormulas'

interface ViewProps {
  model: MathFunctionModel
}

/** A plot beside the formulas of its functions. While it's selected alone, its view can be moved and zoomed. */
export function MathFunctionRenderer({ model }: ViewProps) {
  const { ctrlElement } = model
  const isSelected = useIsOnlySelected(model.id)
  const isMoving = useIsMoving(model)
  const isEditing = useService(IConfigService).isEditMode()
  const fit = useCallback((height: number) => ctrlElement.setHeight(height), [ctrlElement])
  return (
    <div className="math-function-container">
      <PlotWithFormulas
        model={model}
        canOperate={isSelected}
        onViewChange={(view) => ctrlElement.updateFuncViewer(toStoredPlotView(view))}
        onTypeset={fit}
      />
      {isSelected && isEditing && !isMoving && <EditButton model={model} />}
    </div>
  )
}

/** For thumbnails and previews, which are taken once the curves and the formulas are there. */
export function MathFunctionPureRenderer({ model: { id }, model }: ViewProps) {
  const { getLoaded } = useContext(ContainerLoadedContext)
  const [report] = useState(getLoaded)
  const drawn = useRef({ isPlotted: false, isTypeset: false })
  const handleDrawn = useCallback(
    (part: Partial<typeof drawn.current>) => {
      Object.assign(drawn.current, part)
      if (drawn.current.isPlotted && drawn.current.isTypeset) report(id)
    },
    [report, id],
  )
  const handleTypeset = useCallback(() => handleDrawn({ isTypeset: true }), [handleDrawn])
  return (
    <div className="math-function-container">
      <PlotWithFormulas model={model} onPlotted={() => handleDrawn({ isPlotted: true })} onTypeset={handleTypeset} />
    </div>
  )
}

function EditButton({ model: { data, ctrlElement } }: ViewProps) {
  const i18n = useService(II18ner)
  const button = useRef<HTMLButtonElement>(null)
  usePressShield(button)
  const handleMathFunctionEdit = () => {
    const { functionCollection } = data.getIn('funcViewerSaveInfo')
    MathFunctionEditor.open({
      data: displayFunctions(functionCollection, data.getIn('mathExpressionCollection')),
      onFinish: (functions) => ctrlElement.setMathFunction(functions),
    })
  }
  return (
    <button ref={button} type="button" className="_orvu-math-function-edit" onClick={handleMathFunctionEdit}>
      <MathFunctionIcon type="ic_edit" />
      {i18n.formatMessage('mathFunc:edit')}
    </button>
  )
}
