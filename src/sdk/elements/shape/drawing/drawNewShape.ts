import { recordStep } from '../../../editing/history/recordStep'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { IDrawLayerService } from '../../../kernel/ids/IDrawLayerService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import { IWidgetService } from '../../../kernel/ids/IWidgetService'
import { ELineType } from '../../../save-info/values/enums'
import { shapePresetTable } from '../presets/shapePresets'
import { shapeCreator } from '../records/shapeCreator'

const STROKE_WIDTH = 3
/** Lines may lie flat. */
const MIN_LINE_SIZE = 0.01

/** Lets the next drag on the slide draw the shape, in the colours that are picked now. */
export function drawNewShape(presetName: string) {
  const preset = shapePresetTable[presetName]
  const { lineType } = preset.model(preset.default())
  const isPath = preset.path !== undefined
  const colors = orvuDepsContainer.get(IWidgetService).getColorPickerValue()

  orvuDepsContainer.get(IDrawLayerService).newDrawLayer({
    endType: ['MouseUp'],
    isPath,
    isLine: !isPath,
    ...(!isPath && { minWidth: MIN_LINE_SIZE, minHeight: MIN_LINE_SIZE }),
    ...colors,
    strokeWidth: STROKE_WIDTH,
    hasStrokeDash: lineType === ELineType.Dash,
    pathGenerator: preset.path,
    onDrawingFinish({ line, path, ...box }) {
      const record = shapeCreator({
        ...box,
        ...preset.model({ ...box, line }),
        ...colors,
        strokeWidth: STROKE_WIDTH,
        isPath,
        path,
      })
      recordStep(() => orvuDepsContainer.get(ISlideService).addElements([record]))
    },
  })
}
