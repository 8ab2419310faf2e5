/*
 * Shows one button for each figure that can be drawn; a click hides the selector and starts the
 * drawing on the slide.
 */
import { FontIcon } from '../../../icons/FontIcon'
import { useService } from '../../../kernel/di/useService'
import { II18ner } from '../../../kernel/ids/II18ner'
import { GeometryType } from '../records/geometryRecords'
import { createGeometry } from './createGeometry'

/**
 * `name` is the end of the message key for the button's label, so a new entry needs a text under
 * `geometry:` too. An ellipse is labelled as a circle.
 */
const shapes = [
  { type: GeometryType.Line, name: 'line', icon: 'tool_ic_geometry_line' },
  { type: GeometryType.Polygon, name: 'polygon', icon: 'tool_ic_geometry_square' },
  { type: GeometryType.Ellipse, name: 'circle', icon: 'tool_ic_geometry_circle' },
]

export function GeometryShapeSelector({ setVisibility }: { setVisibility(isVisible: boolean): void }) {
  const i18ner = useService(II18ner)
  return (
    <div className="geometrySelector">
      {shapes.map(({ type, name, icon }) => (
        <button
          key={type}
          type="button"
          className="geometrySelector-item"
          aria-label={i18ner.formatMessage(`geometry:${name}`)}
          onClick={() => {
            // Hides the selector before the drawing element is added to the slide.
            setVisibility(false)
            createGeometry(type)
          }}
        >
          <FontIcon name={icon} />
        </button>
      ))}
    </div>
  )
}
