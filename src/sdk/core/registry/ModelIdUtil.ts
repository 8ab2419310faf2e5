export const ModelIdUtil = {
  /** There is one stage, and its model's id never changes. */
  getStageId: () => 'stage',
}
