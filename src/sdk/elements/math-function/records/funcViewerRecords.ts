import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { ColorBrush } from '../../../model/brushes'

/** Texts with a comma stand for two values, horizontal and vertical. */
export interface FuncMeshSaveInfo extends SaveRecord {
  /** Of a cell. */
  basicSize: string
  graduationTagScale: number | string
  /** Cells between two labels. */
  graduationTagStep: string
  /** Value between two labels. */
  graduationTagValueStep: string
  showTypes: string
  xGraduation: number | string
  yGraduation: number | string
}

export interface NormalFuncSaveInfo extends SaveRecord {
  funcBrush: ColorBrush
  /** Files may lack it. */
  functionString?: string
  functionType: string
  ID: string
}

export interface FuncViewerSaveInfo extends SaveRecord {
  funcMeshSaveInfo: FuncMeshSaveInfo
  functionCollection: NormalFuncSaveInfo[]
  /** Four numbers, and a fifth for some views: see `plotView`. Files may lack them. */
  visualBounds?: string
  visualTop?: string
}

/** The formula of the function with the same id, for display. */
export interface MathExpression extends SaveRecord {
  ID: string
  mathText: string
}

/** A plot's view before anybody has changed it. */
export function createFuncViewerSaveInfo(functionCollection: NormalFuncSaveInfo[]): FuncViewerSaveInfo {
  return {
    _type: 'FuncViewerSaveInfo',
    funcMeshSaveInfo: {
      _type: 'FuncMeshSaveInfo',
      basicSize: '20,20',
      graduationTagScale: 1,
      graduationTagStep: '5,5',
      graduationTagValueStep: '5,5',
      showTypes: 'GraduationTag, CoordinateAxes, Mesh',
      xGraduation: 1,
      yGraduation: 1,
    },
    functionCollection,
    visualBounds: '693,693,614,614',
  }
}
