import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { ElementSaveInfoCreator } from '../../save-info/elements/ElementSaveInfoParser'
import { MathFunctionEditor } from './editor/MathFunctionEditor'
import { formulasToFunctionCollection, type FunctionCollections } from './records/formulasToFunctionCollection'
import { createFuncViewerSaveInfo } from './records/funcViewerRecords'

/** New plots step down and to the right, and begin in the corner again after five. */
const cascade = { step: 30, length: 5 }
let created = 0

/** Has the user write the functions. Nothing when the editor is closed instead. */
export function mathFunctionCreator(): Promise<SaveRecord | undefined> {
  return new Promise((resolve, reject) => {
    MathFunctionEditor.open({
      async onFinish(functions) {
        resolve(createPlot(await formulasToFunctionCollection(functions)))
        created++
      },
      onClose: () => resolve(undefined),
    }).catch(reject)
  })
}

function createPlot({ functionCollection, mathExpression }: FunctionCollections): SaveRecord {
  const place = (created % cascade.length) * cascade.step
  return {
    ...ElementSaveInfoCreator({ x: place, y: place, width: 720, height: 520 }),
    _type: 'MathFunction',
    funcViewerSaveInfo: createFuncViewerSaveInfo(functionCollection),
    mathExpressionCollection: mathExpression,
  }
}
