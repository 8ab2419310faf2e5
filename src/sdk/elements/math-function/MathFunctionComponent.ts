import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { mathFunctionCreator } from './mathFunctionCreator'
import { mathFunctionLocale } from './mathFunctionLocale'
import { MathFunctionModel } from './MathFunctionModel'
import {
  FuncMeshSaveInfoParser,
  FuncViewerSaveInfoParser,
  MathExpressionParser,
  MathFunctionSaveInfoParser,
  NormalFuncSaveInfoParser,
} from './records/mathFunctionParsers'
import { MathFunctionPureRenderer, MathFunctionRenderer } from './view/MathFunctionRenderer'

/** Functions of x, drawn beside their formulas. */
export const MathFunctionComponent: ComponentDescriptor = {
  type: 'MathFunction',
  model: MathFunctionModel,
  renderer: MathFunctionRenderer,
  pureRenderer: MathFunctionPureRenderer,
  creator: mathFunctionCreator,
  locale: mathFunctionLocale,
  saveInfoParser: [
    MathFunctionSaveInfoParser,
    FuncViewerSaveInfoParser,
    FuncMeshSaveInfoParser,
    NormalFuncSaveInfoParser,
    MathExpressionParser,
  ],
}
