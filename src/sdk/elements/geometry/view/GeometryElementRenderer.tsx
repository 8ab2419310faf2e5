/*
 * Draws a geometry element either for interaction or as a still picture. Both ways put the figures
 * and angles into one svg and the labels after it, and both take their angles from the same
 * helper. The interactive way also lets angles be clicked, swaps the labels for editors in marking
 * mode, and leaves angles and labels out while the element is being resized. A clicked angle goes
 * through the controller as a recorded step, and the view then follows the model.
 */
import { type ReactNode, useEffect, useState } from 'react'
import { useIsShadowCopy } from '../../../core/element-view/ShadowCopy'
import { recordStep } from '../../../editing/history/recordStep'
import { useService } from '../../../kernel/di/useService'
import { IElementService } from '../../../kernel/ids/IElementService'
import { GeoFillingHoc } from '../fill/GeoFillingHoc'
import type { GeometryElementModel } from '../GeometryElementModel'
import { GeometryMarks } from '../marks/GeometryMarks'
import { MarkEditors } from '../marks/MarkEditors'
import { type Angle, samePlace } from '../records/geometryRecords'
import { AngleArc, type AngleArcProps, AngleToggle } from './AngleArc'
import { FigureView } from './FigureView'
import './GeometryElement.css'

interface ViewProps {
  model: GeometryElementModel
}

/** On the slide that is being edited or played. */
export function GeometryElementRenderer({ model }: ViewProps) {
  // Both hooks run before the early return below, because React needs the same hooks in the same
  // order on each render.
  const isResizing = useIsResizing(model.id)
  const isShadow = useIsShadowCopy()
  // A shadow copy gets the still picture, so it has neither clickable angles nor label editors.
  if (isShadow) return <GeometryElementPureRenderer model={model} />

  const { ctrlElement } = model
  // The caller passes the opposite of the current state: a shown angle arrives with false and is
  // hidden.
  const toggle = (angle: Angle, isShown: boolean) => recordStep(() => ctrlElement.showAngle(angle, isShown))
  return (
    <>
      <Surface>
        <GeoFillingHoc ctrlElement={ctrlElement}>
          <GeometryShapesView model={model} />
          {!isResizing &&
            anglesOf(model).map((props, index) => (
              <AngleToggle key={index} {...props} onToggle={() => toggle(props.angle, !props.isShown)} />
            ))}
        </GeoFillingHoc>
      </Surface>
      {!isResizing &&
        (ctrlElement.getIsMarkingMode() ? <MarkEditors model={model} /> : <GeometryMarks model={model} />)}
    </>
  )
}

/** In thumbnails and previews. */
export function GeometryElementPureRenderer({ model }: ViewProps) {
  // Labels are drawn as plain marks here even while the element is in marking mode.
  return (
    <>
      <Surface>
        <GeometryShapesView model={model} />
        {anglesOf(model).map((props, index) => (
          <AngleArc key={index} {...props} />
        ))}
      </Surface>
      <GeometryMarks model={model} />
    </>
  )
}

function Surface({ children }: { children: ReactNode }) {
  return <svg className="orvu-geometry">{children}</svg>
}

/**
 * All figures of the element receive the same fill, which the controller decides.
 */
function GeometryShapesView({ model: { data, ctrlElement } }: ViewProps) {
  const fill = ctrlElement.getFill()
  return data.getIn('geometries').map((figure, index) => <FigureView key={index} figure={figure} fill={fill} />)
}

/**
 * The controller supplies the full list of angles, while the data holds just those whose values
 * are shown. The two are matched by exactly equal vertices, so a stored vertex at 10.1 doesn't
 * show the angle at 10. The highlight is an index into the controller's list, so the order of that
 * list must be kept.
 */
function anglesOf({ data, ctrlElement }: GeometryElementModel): AngleArcProps[] {
  const shown = data.getIn('angles')
  const highlighted = ctrlElement.getAngleHighLight()
  return ctrlElement.getGeoAngles().map((angle, index) => ({
    angle,
    type: ctrlElement.getGeometryType(),
    color: ctrlElement.getStroke(),
    isShown: shown.some(({ curPoint }) => samePlace(curPoint, angle.curPoint)),
    isAngleHighlight: index === highlighted,
  }))
}

/** Angles and labels are out of the way then. */
function useIsResizing(elementId: string) {
  const elementService = useService(IElementService)
  const [isResizing, setResizing] = useState(false)
  // The events report resizes of any element, so each handler compares ids first. The first event
  // hides the angles and labels, the second brings them back.
  useEffect(() => {
    const subscriptions = [
      elementService.onBeforeElementResize(({ id }) => id === elementId && setResizing(true)),
      elementService.onElementResize(({ id }) => id === elementId && setResizing(false)),
    ]
    // Both subscriptions end when the element changes or the view goes away; otherwise old
    // handlers would go on setting state for the former id.
    return () => subscriptions.forEach((subscription) => subscription.dispose())
  }, [elementService, elementId])
  return isResizing
}
