import type { LiteElement } from 'mathjax-full/js/adaptors/lite/Element.js'
import { liteAdaptor } from 'mathjax-full/js/adaptors/liteAdaptor.js'
import { STATE } from 'mathjax-full/js/core/MathItem.js'
import { SerializedMmlVisitor } from 'mathjax-full/js/core/MmlTree/SerializedMmlVisitor.js'
import { RegisterHTMLHandler } from 'mathjax-full/js/handlers/html.js'
import { TeX } from 'mathjax-full/js/input/tex.js'
import 'mathjax-full/js/input/tex/ams/AmsConfiguration.js'
import 'mathjax-full/js/input/tex/base/BaseConfiguration.js'
import 'mathjax-full/js/input/tex/cancel/CancelConfiguration.js'
import 'mathjax-full/js/input/tex/color/ColorConfiguration.js'
import 'mathjax-full/js/input/tex/configmacros/ConfigMacrosConfiguration.js'
import 'mathjax-full/js/input/tex/enclose/EncloseConfiguration.js'
import 'mathjax-full/js/input/tex/extpfeil/ExtpfeilConfiguration.js'
import 'mathjax-full/js/input/tex/mathtools/MathtoolsConfiguration.js'
import 'mathjax-full/js/input/tex/noundefined/NoUndefinedConfiguration.js'
import type ParseOptions from 'mathjax-full/js/input/tex/ParseOptions.js'
import { mathjax } from 'mathjax-full/js/mathjax.js'
import { SVG } from 'mathjax-full/js/output/svg.js'
import { readMathML, type MathmlNode } from '../mathml/MathmlNode'

/* A large library stands behind this: load it only where formulas are written or drawn. */

const adaptor = liteAdaptor()
RegisterHTMLHandler(adaptor)

/** One arrow lies over the other, and each is as long as both texts need. */
const reversibleArrow = [
  String.raw`\mathrlap{\raise{.18em}{\xrightharpoonup[\hphantom{#1}]{#2}}}`,
  String.raw`\lower{.12em}{\xleftharpoondown[#1]{\hphantom{#2}}}`,
].join('')

const BEFORE_ATTRIBUTES_ARE_CLEANED = -3

/**
 * To the typesetter `\color` reaches to the end of the line, so it would leave out a colour that is chosen again. Files
 * have colours that end with their group.
 */
function keepColors({ data }: { data: ParseOptions }) {
  for (const { attributes } of data.getList('mstyle')) attributes.set('mjx-keep-attrs', 'mathcolor')
}

const reader = new TeX({
  // The last one writes unknown commands as they stand.
  packages: 'base ams cancel color configmacros enclose extpfeil mathtools noundefined'.split(' '),
  macros: {
    hcancel: ['\\enclose{horizontalstrike}{#1}', 1],
    reversibleArrow: [`\\mathrel{${reversibleArrow}}`, 2, ''],
  },
  formatError: (_input: unknown, { message }: { message: string }) => {
    throw new Error(`The formula can't be typeset: ${message}`)
  },
})
reader.postFilters.add(keepColors, BEFORE_ATTRIBUTES_ARE_CLEANED)

const typesetter = mathjax.document('', {
  InputJax: reader,
  // Each picture brings its own letters, so that it can be taken out of the page. It has none for Chinese.
  OutputJax: new SVG({ fontCache: 'none', unknownFamily: 'sans-serif' }),
})
const visitor = new SerializedMmlVisitor()

/** What a formula in a line of text consists of. Throws when the LaTeX is wrong. */
export function typesetMathML(latex: string): MathmlNode[] {
  const formula = typesetter.convert(latex, { display: false, end: STATE.CONVERT })
  return readMathML(visitor.visitTree(formula)).flatMap(({ children }) => children)
}

/** A drawn line. Its origin is where the baseline begins, its unit a thousandth of the font size. */
export interface LinePicture {
  /** The content of an `svg` element. */
  markup: string
  width: number
  ascent: number
  descent: number
}

/** Letters that the typesetter has no pictures for are as large as the others with this height of an "x". */
const metrics = { em: 16, ex: 16 * 0.442 }

export function typesetPicture(latex: string): LinePicture {
  const svg = adaptor.firstChild(typesetter.convert(latex, { display: true, ...metrics })) as LiteElement
  const [, top, width, height] = adaptor.getAttribute(svg, 'viewBox').split(' ').map(Number)
  return { markup: adaptor.innerHTML(svg), width, ascent: -top, descent: height + top }
}
