/*
 * Checks that a rectangle and an ellipse with the same bounds place the image alike, both as
 * ratios and in the box's units.
 */
import { expect, test } from 'vitest'
import type { PictureRegion } from '../pictureRecords'
import { computeFullPicturePlacement, runtimeDisplayRegion } from './displayRegion'

const imageSize = { width: 2000, height: 1000 }
const middle: PictureRegion = { _type: 'Rectangle', left: 500, top: 250, width: 1000, height: 500 }
/**
 * Its bounds equal `middle`: left 1000 - 500 = 500, top 500 - 250 = 250, width 1000, height 500.
 */
const roundMiddle: PictureRegion = { _type: 'Ellipse', centerX: 1000, centerY: 500, radiusX: 500, radiusY: 250 }

for (const region of [middle, roundMiddle])
  test(`the ${region._type} fills the picture, and the image lies around it`, () => {
    expect(runtimeDisplayRegion(region, imageSize)).toEqual({
      leftPositionRatio: 0.25,
      topPositionRatio: 0.25,
      widthScaleRatio: 2,
      heightScaleRatio: 2,
    })
    // The scale is 400 / 1000 = 0.4, so left becomes -500 * 0.4 = -200 and the width 2000 * 0.4 =
    // 800.
    const placement = { width: 400, height: 200, originWidth: 2000, originHeight: 1000, displayRegion: region }
    expect(computeFullPicturePlacement(placement)).toEqual({
      displayL: -200,
      displayT: -100,
      displayW: 800,
      displayH: 400,
    })
  })
