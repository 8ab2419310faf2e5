/** Where the parts of a fishbone lie. Previews of dragged nodes use the same. */
export const fishboneDistances = {
  /** From the spine to the label of a bone. */
  level1MidDistance: 56,
  /** From the root to the first label. */
  firstLevel1Start: 105,
  /** Half of it lies between two bones, two thirds before the nodes below a label's child. */
  level1ParentDistance: 90,
  /** How far a bone leans along the spine for each unit that it leaves it. */
  angel: 30 / 36,
  level3ParentDistance: 30,
  level3BrotherDistance: 12,
}
