/**
 * Puts relation signs and arrows into brace groups of their own before typesetting, while
 * `\text{...}` and `\mbox{...}` parts pass through untouched.
 */
const not = '(?:\\\\not\\s*)?'

/** Their signs are groups of their own in stored formulas. */
const commands =
  'approx neq rightarrow leftrightarrow Rightarrow Leftrightarrow vee therefore notin subseteq cap cup exists forall parallelAndEqual'

const commandGroup = (names: string) => new RegExp(`${not}\\\\(?:${names.replaceAll(' ', '|')})(?![a-zA-Z])`, 'g')

const mathCommands = commandGroup(commands)
const chemicalCommands = commandGroup(`${commands} in`)

const prepare = (groups: RegExp) => (latex: string) =>
  latex
    .split(/(\\(?:text|mbox)\{[^{}]*\})/)
    .map((part, index) => (index % 2 === 0 ? prepareSigns(part, groups) : part))
    .join('')

/**
 * The order matters: `\not =` first becomes `\neq `, which the command groups then wrap as `{\neq}
 * `. Were `=` wrapped earlier, the `\not` pattern would no longer find it.
 */
const prepareSigns = (latex: string, groups: RegExp) =>
  latex
    .replace(/(?<!\\)#/g, '\\#')
    .replace(/\\fracc(?![a-zA-Z])/g, '\\frac')
    .replace(/\\not\s*=/g, '\\neq ')
    .replace(groups, '{$&}')
    .replace(/[-→⫋∅↔⇒⇔∴∈∉⊆∃∀⊥]/g, '{$&}')
    .replace(/[=⊄]/g, '{{$&}}')

/** Formulas as hosts give them, made ready for the typesetter. */
export const prepareFormulaTex = prepare(mathCommands)
export const prepareChemicalTex = prepare(chemicalCommands)
