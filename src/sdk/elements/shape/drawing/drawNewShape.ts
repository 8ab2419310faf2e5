/*
 * Prepares a draw layer for a named preset and turns the finished drag into a shape on the slide.
 * The preset supplies the outline and the model, while the look is fixed when the call is made and
 * serves both the layer and the inserted element. Layer options are spread over the look, so they
 * can change the layer without changing the shape that is inserted.
 */
import { insertElements } from '../../../editing/slide/insertElements'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { IDrawLayerService, type DrawLayerOptions } from '../../../kernel/ids/IDrawLayerService'
import { IWidgetService } from '../../../kernel/ids/IWidgetService'
import { ELineType } from '../../../save-info/values/enums'
import { shapePresetTable } from '../presets/shapePresets'
import { shapeCreator, type NewShape } from '../records/shapeCreator'
import { defaultShapeStyle } from '../records/shapeTypes'

/** Lines may lie flat. */
const MIN_LINE_SIZE = 0.01

type ShapeLook = Pick<NewShape, 'fill' | 'stroke' | 'strokeWidth'>

const pickedLook = (): ShapeLook => ({
  ...defaultShapeStyle,
  ...orvuDepsContainer.get(IWidgetService).getColorPickerValue(),
})

/** Lets the next drag on the slide draw the shape, by default in the colours that are picked now. */
export function drawNewShape(
  presetName: string,
  look: ShapeLook = pickedLook(),
  layerOptions: Partial<DrawLayerOptions> = {},
) {
  const preset = shapePresetTable[presetName]
  // The default model is built just to learn the line type; the real one follows from the drawn
  // box.
  const { lineType } = preset.model(preset.default())
  const isPath = preset.path !== undefined

  orvuDepsContainer.get(IDrawLayerService).newDrawLayer({
    ...look,
    ...layerOptions,
    shapeType: presetName,
    endType: ['MouseUp'],
    isPath,
    isLine: !isPath,
    ...(!isPath && { minWidth: MIN_LINE_SIZE, minHeight: MIN_LINE_SIZE }),
    hasStrokeDash: lineType === ELineType.Dash,
    pathGenerator: preset.path,
    onDrawingFinish({ line, path, ...box }) {
      // Later spreads win: the preset's model replaces equal keys of the box, and the look
      // replaces those of the model.
      insertElements(shapeCreator({ ...box, ...preset.model({ ...box, line }), ...look, isPath, path }))
    },
  })
}
