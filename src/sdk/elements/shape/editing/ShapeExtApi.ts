import type { CreateOptions } from '../../../model/ComponentExtApi'
import { TextElementExtApi } from '../../../text-layer/TextElementExtApi'
import type { ShapeController } from '../model/ShapeController'
import { shapePresetOrder, shapePresetTable } from '../presets/shapePresets'
import { shapeCreator, type NewShape } from '../records/shapeCreator'
import { lineMenuGeometryTypes, lineTypeMenu } from '../records/shapeTypes'

export interface CreateShapeOptions extends CreateOptions, NewShape {
  /** Name of a preset, which gives the outline. */
  shapeType?: string
  /** The user has drawn the shape, so that the options say all. */
  withInteraction?: boolean
}

/** What hosts can do with shapes: the selected ones, and new ones. */
export class ShapeExtApi extends TextElementExtApi<ShapeController> {
  /** The line types that all selected shapes can have. */
  getShapeLineTypeConfig() {
    const shapes = this.getCtrlElements()
    if (shapes.length === 0) return []
    return shapes.every((shape) => this.isLineType(shape.getGeometryType())) ? lineTypeMenu : lineTypeMenu.slice(0, 4)
  }

  isLineType(geometryType: string): boolean {
    return lineMenuGeometryTypes.includes(geometryType)
  }

  async create(options: CreateShapeOptions): Promise<string[]> {
    let ids: string[] = []
    try {
      const record = shapeCreator(fromPreset(options))
      this.doWithRecordActionProxy(options.doWithRecordAction ?? true, () => {
        ids = this.slideService.addElements([record])
      })
    } catch (error) {
      if (typeof options.errorCallback === 'function') options.errorCallback(error)
    }
    return ids
  }

  /** The names of all presets, in the order in which they are offered. */
  getSortShapeTypeInfo(): string[] {
    return [...shapePresetOrder]
  }
}

function fromPreset(options: CreateShapeOptions): NewShape {
  const { withInteraction, shapeType, width, height } = options
  if (withInteraction || !shapeType) return options
  const preset = shapePresetTable[shapeType]
  if (!preset) throw new Error(`There is no shape named ${shapeType}.`)
  return {
    ...options,
    ...preset.model({ width, height }),
    isPath: Boolean(preset.path),
    path: preset.path?.(width, height),
  }
}
