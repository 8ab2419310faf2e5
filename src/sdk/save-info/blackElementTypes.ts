/** Types that are never written into the courseware, nor copied with a slide. */
export const blackElementTypes: readonly string[] = ['CropPicture', 'Remark', 'CreateGeometry', 'Matting']
