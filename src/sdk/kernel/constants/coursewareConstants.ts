/** Says to the courseware service how a new courseware came to be. */
export enum CoursewareCreateType {
  VXPAK_CREATE = 'VXPAK_CREATE',
  PPTX_CREATE = 'PPTX_CREATE',
}

/** The stores that local copies of coursewares are kept in. */
export const cacheStores = { courseware: 'COURSEWARE', file: 'FILE', modelJson: 'MODEL_JSON' } as const
