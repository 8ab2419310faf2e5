/** What a gap is to be filled with. */
export interface GapAnswer<Material> {
  material?: Material
  /** The gaps of one number take their answers in any order. */
  tieNumber?: number
}

/** For each gap whether its material is right. A tied answer counts once. */
export function gradeGaps<Material>(
  answers: readonly GapAnswer<Material>[],
  filled: readonly (Material | undefined)[],
  isSame: (one: Material, other?: Material) => boolean,
): boolean[] {
  const unused = new Set(answers)
  return answers.map((answer, gap) => {
    const material = filled[gap]
    if (material === undefined) return false
    const isTied = answer.tieNumber !== undefined && answer.tieNumber >= 0
    if (!isTied) return isSame(material, answer.material)
    const accepted = [...unused].find(
      (other) => other.tieNumber === answer.tieNumber && isSame(material, other.material),
    )
    return accepted !== undefined && unused.delete(accepted)
  })
}
