/*
 * Supplies the shapes that users can insert, each with a default size, the fields of a new element
 * and, except for lines, an outline for a given size. Two builders fill the table: one for
 * outlines, whose path comes from a fixed drawing or a generator, and one for lines, whose end
 * points are kept as adjusts. Both derive the place of the text from the size and the geometry
 * just made.
 */
import type { Size } from '../../../kernel/base/PositionInfo'
import type { DrawnLine } from '../../../kernel/ids/IDrawLayerService'
import { ELineType } from '../../../save-info/values/enums'
import { cloudPath, starCorner } from '../geometry/adjustablePaths'
import { scalePathToSize } from '../geometry/outlinePaths'
import { generatePresetPath } from '../geometry/presetPath'
import { elementTextPlace } from '../geometry/textLayout'
import { adjustOf, type Adjust, type PresetGeometry, type ShapeTextPlace } from '../records/ShapeRecord'
import { adjustGeneratorRegistry } from './adjustGeneratorRegistry'
import { fixedOutlines } from './fixedOutlines'

/** What a new shape takes from its preset. */
export interface PresetModel extends ShapeTextPlace {
  /**
   * Carries the adjusts, from which the outline can be made again at another size.
   */
  geometry: PresetGeometry
  lineType: ELineType
}

interface PresetOptions extends Size {
  /** How a line was drawn. */
  line?: Pick<DrawnLine, 'adjust'>
}

/** One of the shapes that users choose from. */
export interface ShapePreset {
  /** Lines have none. */
  path?(width: number, height: number): string
  /**
   * The size to use when none is given by the user's drawing.
   */
  default(): Size
  model(options: PresetOptions): PresetModel
}

const squareSize: Size = { width: 150, height: 150 }

/**
 * The origin counts only for types without a fixed outline, which bring their own size.
 */
function outlinePreset(geometryType: string, adjusts: Adjust[] = [], origin = squareSize): ShapePreset {
  const fixed = fixedOutlines[geometryType]
  return {
    // Draws with the preset's default adjusts; an element whose handles were moved needs its own
    // adjusts passed to the generator instead.
    path(width, height) {
      const box = { w: width, h: height, adjusts }
      // A fixed outline goes first and is stretched to the box, so its proportions follow the box
      // and adjusts have no effect on it.
      if (fixed) return scalePathToSize(fixed, { width, height })
      // Types with handles use the generator that the handles work with, so both agree on the
      // form. Cloud has no handles and its own function; the rest go by name.
      return (
        adjustGeneratorRegistry[geometryType]?.generatePath(box) ??
        (geometryType === 'Cloud' ? cloudPath(box) : generatePresetPath(geometryType, box))
      )
    },
    default: () => ({ width: fixed?.width ?? origin.width, height: fixed?.height ?? origin.height }),
    model(options) {
      // Models of one preset share this adjusts array, so a change must put a new array in its
      // place, as the handle code does. Writing into it would alter later shapes as well.
      const geometry: PresetGeometry = { _type: 'PresetGeometry', geometryType, adjusts }
      return { geometry, lineType: ELineType.None, ...elementTextPlace(options, geometry) }
    },
  }
}

/** From the bottom left to the top right, unless it was drawn otherwise. */
function linePreset(geometryType: string, lineType: ELineType): ShapePreset {
  // Types may share a geometry: Line and DottedLine differ only in the line type, so the geometry
  // alone can't tell which preset was chosen.
  return {
    // The same object is returned each time and must not be changed by the caller.
    default: () => squareSize,
    model(options) {
      // Shares of the box, with y growing downwards: in a box of 200 by 100, the default runs from
      // (0, 100) to (200, 0).
      const [x1, y1, x2, y2] = options.line?.adjust ?? [0, 1, 1, 0]
      // The ids fix which end is which: 0 is the start and 1 the end, which matters for
      // arrowheads.
      const adjusts = [adjustOf('0', x1, y1), adjustOf('1', x2, y2)]
      const geometry: PresetGeometry = { _type: 'PresetGeometry', geometryType, adjusts }
      return { geometry, lineType, ...elementTextPlace(options, geometry) }
    },
  }
}

/** In the order in which they are offered. */
export const shapePresetTable: Readonly<Record<string, ShapePreset>> = {
  Line: linePreset('Line', ELineType.Normal),
  DottedLine: linePreset('Line', ELineType.Dash),
  LineArrowEnd: linePreset('LineArrowEnd', ELineType.EndArrow),
  LineArrowStartEnd: linePreset('LineArrowStartEnd', ELineType.DoubleArrow),
  Rectangle: outlinePreset('Rectangle'),
  RoundRectangle: outlinePreset('RoundRectangle', [adjustOf('0', 1 / 6, 0)]),
  Circle: outlinePreset('Circle'),
  Fan: outlinePreset('Fan', [
    adjustOf('0', 1, 0.5),
    adjustOf('1', 0.5, 0.5),
    adjustOf('2', 0.5, 1),
    adjustOf('3', 0.5, 0.5),
  ]),
  Triangle: outlinePreset('Triangle', [adjustOf('0', 0.5, 0)]),
  RightTriangle: outlinePreset('RightTriangle', [adjustOf('0', 0, 0)]),
  Rhomboid: outlinePreset('Rhomboid', [adjustOf('0', 0.25, 0)]),
  Rhombus: outlinePreset('Rhombus'),
  Trapezoid: outlinePreset('Trapezoid', [adjustOf('0', 0.25, 0)]),
  Polygon: outlinePreset('Polygon'),
  Star: outlinePreset('Star', [adjustOf('0', ...starCorner)]),
  Heart: outlinePreset('Heart'),
  CurveRectangle: outlinePreset('CurveRectangle'),
  SumUp: outlinePreset('SumUp'),
  RectBracket: outlinePreset('RectBracket'),
  Thunder: outlinePreset('Thunder'),
  Fire: outlinePreset('Fire'),
  Moon: outlinePreset(
    'Moon',
    // The horns end where the outer ellipse is widest, so that the crescent fills its box.
    [
      adjustOf('0', 0.6, 0.5),
      adjustOf('1', 1, 0.5),
      adjustOf('2', 2.05, 0.5),
      adjustOf('3', 1.45, 0.725),
      adjustOf('4', 1, 0.5),
    ],
    { width: 75, height: 150 },
  ),
  Sun: outlinePreset('Sun'),
  Cloud: outlinePreset('Cloud', [], { width: 148, height: 106 }),
  SmilingFace: outlinePreset('SmilingFace'),
  Bomb: outlinePreset('Bomb'),
  Scroll: outlinePreset('Scroll'),
  // The text lies on the middle piece.
  Banner: outlinePreset('Banner', [adjustOf('0', 0.2, 0.2)]),
  Medal: outlinePreset('Medal'),
  ArrowEnd: outlinePreset('ArrowEnd', [adjustOf('0', 0, 0.25), adjustOf('2', 0.5, 0)]),
  ArrowStartEnd: outlinePreset('ArrowStartEnd', [adjustOf('1', 0.35, 0), adjustOf('3', 0, 0.25)]),
  ArrowSwallow: outlinePreset('ArrowSwallow', [adjustOf('2', 0, 0.25), adjustOf('4', 0.5, 0)]),
  CurveArrow: outlinePreset('CurveArrow', [adjustOf('1', 0.3, 0), adjustOf('2', 0.25, 0)]),
  // This id gives the arrow both of its handles.
  RotationArrow: outlinePreset('RotationArrow', [adjustOf('1', 0.35, 0.25)]),
  Flag: outlinePreset('Flag', [adjustOf('3', 0, 0.25)]),
  RectangleMark: outlinePreset('RectangleMark', [
    adjustOf('0', 0, 0.125),
    adjustOf('1', -0.155555555555556, 0.125),
    adjustOf('2', -0.333333333333333, 1.1),
  ]),
  CircleBubble: outlinePreset('CircleBubble', [adjustOf('0', 0.2, 1.2)]),
  RectangleBubble: outlinePreset('RectangleBubble', [adjustOf('0', 0.1, 0), adjustOf('1', 0.2, 1.2)]),
  Bubble: outlinePreset('Bubble', [adjustOf('0', 0.2, 1.2)], { width: 148, height: 106 }),
}

/** Names of the presets; each one's index is its place. */
export const shapePresetOrder = Object.keys(shapePresetTable)
