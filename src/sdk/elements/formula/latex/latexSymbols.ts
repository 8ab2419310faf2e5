import { latexOfAlphabet } from './letterAlphabets'

/* How the texts of identifiers and operators are written in LaTeX. Those that aren't listed stand for themselves. */

/** Each entry is a character and the name of its command. */
function commands(entries: string): Map<string, string> {
  const words = entries.trim().split(/\s+/)
  return new Map(words.map((entry) => [entry[0], `\\${entry.slice(1)}`]))
}

const allMathSymbolsByChar = commands(`
  αalpha βbeta γgamma δdelta ϵepsilon εvarepsilon ζzeta ηeta θtheta ϑvartheta ιiota κkappa λlambda μmu νnu ξxi
  πpi ϖvarpi ρrho ϱvarrho σsigma ςvarsigma τtau υupsilon ϕphi φvarphi χchi ψpsi ωomega
  ΓGamma ΔDelta ΘTheta ΛLambda ΞXi ΠPi ΣSigma ΥUpsilon ΦPhi ΨPsi ΩOmega
  ℏhbar ıimath ȷjmath ℓell ℘wp ℜRe ℑIm ℵaleph ∂partial ∇nabla ∞infty ′prime ∅varnothing
  ∠angle ∡measuredangle ∢sphericalangle △triangle ▽triangledown □square ◻square ◊lozenge ★bigstar ⊤top
  ∀forall ∃exists ∄nexists ¬neg ♭flat ♮natural ♯sharp ♣clubsuit ♢diamondsuit ♡heartsuit ♠spadesuit
  ∑sum ∏prod ∐coprod ∫int ∬iint ∭iiint ∮oint ⋃bigcup ⋂bigcap ⋁bigvee ⋀bigwedge ⨁bigoplus ⨂bigotimes ⨀bigodot
  ±pm ∓mp ×times ÷div ·cdot ⋅cdot ∗ast ⋆star ∘circ ∙bullet ⋄diamond ∖setminus ⊕oplus ⊖ominus ⊗otimes ⊘oslash ⊙odot
  ∩cap ∪cup ⊎uplus ⊓sqcap ⊔sqcup ∧wedge ∨vee †dagger ‡ddagger
  ≤leq ≥geq ⩽leqslant ⩾geqslant ≦leqq ≧geqq ≪ll ≫gg ≠neq ≮nless ≯ngtr ≰nleq ≱ngeq
  ≈approx ≡equiv ≅cong ≃simeq ∼sim ∽backsim ∝propto ≐doteq ≜triangleq ≺prec ≻succ
  ∈in ∉notin ∋ni ⊂subset ⊃supset ⊆subseteq ⊇supseteq ⊊subsetneq ⊋supsetneq ⫋subsetneqq ⫌supsetneqq
  ⊈nsubseteq ⊉nsupseteq ∥parallel ∦nparallel ∣mid ∤nmid ⊥perp ⊢vdash ⊨models ∴therefore ∵because
  →rightarrow ←leftarrow ↔leftrightarrow ⇒Rightarrow ⇐Leftarrow ⇔Leftrightarrow ↑uparrow ↓downarrow ↕updownarrow
  ⇑Uparrow ⇓Downarrow ⇕Updownarrow ↦mapsto ⟶longrightarrow ⟵longleftarrow ⟷longleftrightarrow ⟹Longrightarrow
  ⟸Longleftarrow ⟺Longleftrightarrow ↗nearrow ↘searrow ↙swarrow ↖nwarrow ⇌rightleftharpoons ⇋leftrightharpoons
  ⇀rightharpoonup ⇁rightharpoondown ↼leftharpoonup ↽leftharpoondown ⇄rightleftarrows ⇆leftrightarrows
  …ldots ⋯cdots ⋮vdots ⋱ddots ⟨langle ⟩rangle ⌊lfloor ⌋rfloor ⌈lceil ⌉rceil
  ˆhat ^hat ~tilde ˜tilde ¯bar ˉbar ˙dot ¨ddot ´acute ˘breve ˇcheck ⏞overbrace ⏟underbrace
  ‖| {{ }} ## %% $$ && __
`)
  .set('\\', '\\backslash')
  .set(' ', '\\ ')
  .set('−', '-')
  .set('\u20D7', '\\vec')
  .set('\u20DB', '\\dddot')

/** Signs that only tell programs how the parts of a formula belong together. */
for (const sign of '\u2061\u2062\u2063\u2064') allMathSymbolsByChar.set(sign, '')

const named = (names: string) => new Map(names.split(' ').map((name) => [name, `\\${name}`]))
const functions = named(
  'sin cos tan cot sec csc arcsin arccos arctan sinh cosh tanh coth log ln lg exp arg deg dim hom ker',
)
const functionsWithLimits = named('lim max min sup inf det gcd Pr')

export const latexOfIdentifier = (text: string) =>
  allMathSymbolsByChar.get(text) ?? functions.get(text) ?? latexOfAlphabet(text) ?? text
export const latexOfOperator = (text: string) => allMathSymbolsByChar.get(text) ?? functionsWithLimits.get(text) ?? text

/** Commands that draw something over or under what follows them. */
export const latexAccents =
  '\\tilde \\bar \\vec \\dot \\ddot \\dddot \\acute \\breve \\check \\overbrace \\underbrace'.split(' ')
