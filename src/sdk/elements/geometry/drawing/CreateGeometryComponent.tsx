/*
 * Puts a temporary element on the slide whose canvas takes the pointer while a figure is drawn.
 * The creator passes the chosen geometry type into the element's data, the renderer reads it from
 * there and hands it to `drawOnSlide` with a callback that deletes the element again. So the
 * element's life and the drawing's life are tied together in both directions.
 */
import { useEffect, useRef } from 'react'
import { sdkAssets } from '../../../assets/sdkAssets'
import { useService } from '../../../kernel/di/useService'
import type { ComponentDescriptor } from '../../../kernel/ids/ComponentDescriptor'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import type { ModelInit } from '../../../model/BaseModel'
import { CtrlElement } from '../../../model/CtrlElement'
import { ElementData } from '../../../model/ElementData'
import { ElementModel } from '../../../model/ElementModel'
import { EFieldType, fieldType } from '../../../model/fieldType'
import type { FieldsOf } from '../../../model/ModelData'
import { ElementSaveInfoCreator } from '../../../save-info/elements/ElementSaveInfoParser'
import type { GeometryType } from '../records/geometryRecords'
import { drawOnSlide } from './drawOnSlide'
import './drawing.css'

class CreateGeometryState {
  @fieldType(EFieldType.session) static geometryType: GeometryType
}

class CreateGeometryAttributes {
  /**
   * Like the geometry type, a session field.
   */
  @fieldType(EFieldType.session) static isCanInteractive = false
}

class CreateGeometryData extends ElementData<FieldsOf<typeof CreateGeometryState>> {
  static StateField: object = CreateGeometryState
  static AttributeField: object = CreateGeometryAttributes
}

class CreateGeometryModel extends ElementModel<CreateGeometryData, CtrlElement<CreateGeometryData>> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: CreateGeometryData })
    // Needs `this.data`, so it has to come after the call of `super`.
    this.ctrlElement = new CtrlElement({ slideId: init.initData.slideId, data: this.data })
  }
}

/**
 * The two numbers are the hot spot within the image, and `default` is the cursor if the image
 * can't be used.
 */
const penCursor = `url("${sdkAssets.orvu_images_geometry_tool_ic_geometry_cursor}") 4.5 0, default`

function CreateGeometryRenderer({ model }: { model: CreateGeometryModel }) {
  const canvas = useRef<HTMLCanvasElement>(null)
  const slideService = useService(ISlideService)
  // The cleanup that `drawOnSlide` returns ends the drawing without calling `remove`, so
  // unmounting doesn't ask for a second deletion. Another model or service ends the present
  // drawing and starts a new one.
  useEffect(() => {
    const remove = () => slideService.deleteElements([model.id], model.ctrlElement.getSlideId())
    return drawOnSlide(canvas.current!, model.data.get('geometryType'), remove)
  }, [model, slideService])

  return (
    <div
      className="orvu__createGeometry-container"
      style={slideService.getSize(model.ctrlElement.getSlideId())}
      data-orvu-cursor={penCursor}
    >
      <canvas ref={canvas} />
    </div>
  )
}

/** Lies on the slide for as long as a figure is being drawn there. It is never stored. */
export const CreateGeometryComponent: ComponentDescriptor = {
  type: 'CreateGeometry',
  model: CreateGeometryModel,
  renderer: CreateGeometryRenderer,
  creator: createGeometryToolCreator,
}

/**
 * A function declaration, because the descriptor above already refers to it while the module
 * loads.
 */
export function createGeometryToolCreator(fields: { geometryType: GeometryType }) {
  return { ...ElementSaveInfoCreator(fields), ...fields, _type: 'CreateGeometry' }
}
