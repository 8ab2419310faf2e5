import type { ParseOptions, SaveInfoParserClass } from '../../../kernel/ids/ISaveInfoService'
import { anyKind, FieldsParser, listOf, nested, text } from '../../../save-info/FieldsParser'
import { elementParser } from '../../elementParser'

/** Without this record there is no plot, and the file keeps the element as it was. */
const required = (parser: SaveInfoParserClass) => (stored: unknown, options: ParseOptions) => {
  if (!stored) throw new Error(`A function plot is stored without its ${parser.saveName}.`)
  return nested(parser)(stored, options)
}

export class FuncMeshSaveInfoParser extends FieldsParser {
  static saveName = 'FuncMeshSaveInfo'
  protected static fields = {
    basicSize: text,
    graduationTagScale: text,
    graduationTagStep: text,
    graduationTagValueStep: text,
    showTypes: text,
    xGraduation: text,
    yGraduation: text,
  }
}

export class NormalFuncSaveInfoParser extends FieldsParser {
  static saveName = 'NormalFuncSaveInfo'
  protected static fields = { funcBrush: anyKind, functionString: text, functionType: text, ID: text }
}

export class MathExpressionParser extends FieldsParser {
  static saveName = 'MathExpression'
  protected static fields = { ID: text, mathText: text }
}

export class FuncViewerSaveInfoParser extends FieldsParser {
  static saveName = 'FuncViewerSaveInfo'
  protected static fields = {
    funcMeshSaveInfo: required(FuncMeshSaveInfoParser),
    functionCollection: listOf(NormalFuncSaveInfoParser),
    visualBounds: text,
    visualTop: text,
  }
}

export class MathFunctionSaveInfoParser extends elementParser('MathFunction', {
  funcViewerSaveInfo: required(FuncViewerSaveInfoParser),
  mathExpressionCollection: listOf(MathExpressionParser),
}) {}
