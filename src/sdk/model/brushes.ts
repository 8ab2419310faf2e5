/*
 * Builds tagged brush records for colours, linear gradients and slide backgrounds. The two plain
 * creators work at once, while backgroundCreator is asynchronous because it waits for uriAdapter
 * to turn a picture's address into the brush's source, and it hands a plain colour on to
 * colorBrushCreator.
 */
import type { Point } from '../kernel/base/PositionInfo'
import type { SaveRecord } from '../kernel/base/SaveRecord'
import { uriAdapter } from './uriAdapter'

export interface ColorBrush {
  _type: 'ColorBrush'
  color: string
}

export interface GradientStop {
  _type?: 'GradientStop'
  color: string
  /** From 0 to 1. */
  offset: number
}

export interface LinearGradientBrush {
  _type: 'LinearGradientBrush'
  startPoint: Point & { _type?: 'Point' }
  endPoint: Point & { _type?: 'Point' }
  opacity: number
  gradientStops: GradientStop[]
}

export function colorBrushCreator(color: string): ColorBrush {
  // Only the type is checked, so undefined throws here but text that names no colour passes.
  if (typeof color !== 'string') throw new Error(`[colorBrushCreator] color is not valid, color: ${String(color)}`)
  return { _type: 'ColorBrush', color }
}

export function LinearGradientBrushCreator(
  startPoint: Point,
  endPoint: Point,
  opacity: number,
  stops: readonly GradientStop[],
): LinearGradientBrush {
  // Points and stops are copied, so a later change to the arguments doesn't reach the brush. The
  // tag follows the spread, which gives it to stops that came without one.
  return {
    _type: 'LinearGradientBrush',
    startPoint: { _type: 'Point', x: startPoint.x, y: startPoint.y },
    endPoint: { _type: 'Point', x: endPoint.x, y: endPoint.y },
    opacity,
    gradientStops: stops.map((stop) => ({ ...stop, _type: 'GradientStop' })),
  }
}

const wholeBox = { _type: 'Rect', left: 0, top: 0, width: 1, height: 1 }

/** A brush that fills the slide with the picture, whose bytes the courseware takes in, else with the colour. */
export async function backgroundCreator(color?: string, sourceUrl?: string): Promise<SaveRecord> {
  // The picture wins when both are given, and an empty address counts as none.
  if (sourceUrl)
    return {
      _type: 'ImageBrush',
      stretch: 'Fill',
      tileMode: 'None',
      viewboxUnits: 'RelativeToBoundingBox',
      viewportUnits: 'RelativeToBoundingBox',
      viewbox: wholeBox,
      viewport: wholeBox,
      relativeMatrixTransform: { _type: 'Matrix', m11: 1, m12: 0, m21: 0, m22: 1, offsetX: 0, offsetY: 0 },
      opacity: 1,
      source: await uriAdapter.getBlobSaveInfoFromUrl(sourceUrl),
    }
  if (color) return colorBrushCreator(color)
  throw new Error('backgroundCreator Error, color or source is required')
}
