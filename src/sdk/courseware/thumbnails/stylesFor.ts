interface ClassRule {
  /** Classes that the selector can't do without. */
  classes: string[]
  text: string
}

/** Sheets are read once; a sheet whose rules change is another one by its number of rules. */
const readSheets = new WeakMap<CSSStyleSheet, { count: number; rules: ClassRule[] }>()

/** The page's rules for the classes inside the node, as the text of a sheet. Markup that carries it looks the same. */
export function stylesFor(node: Element): string {
  const used = new Set<string>()
  for (const { classList } of node.querySelectorAll('[class]')) classList.forEach((name) => used.add(name))
  return [...document.styleSheets]
    .flatMap(classRulesOf)
    .filter(({ classes }) => classes.every((name) => used.has(name)))
    .map(({ text }) => text)
    .join('\n')
}

function classRulesOf(sheet: CSSStyleSheet): ClassRule[] {
  const rules = rulesOf(sheet)
  const known = readSheets.get(sheet)
  if (known?.count === rules.length) return known.rules
  const classRules = rules.flatMap((rule) => flatten(rule))
  readSheets.set(sheet, { count: rules.length, rules: classRules })
  return classRules
}

function rulesOf(sheet: CSSStyleSheet): CSSRule[] {
  try {
    return [...sheet.cssRules]
  } catch {
    // Sheets of other hosts can't be read; the SDK has none there.
    return []
  }
}

/** One entry for each selector with a class; rules inside groups only where the group applies. */
function flatten(rule: CSSRule, parent = ''): ClassRule[] {
  if (rule instanceof CSSMediaRule)
    return matchMedia(rule.conditionText).matches ? [...rule.cssRules].flatMap((inner) => flatten(inner, parent)) : []
  if (rule instanceof CSSStyleRule)
    return rule.selectorText.split(/,(?![^(]*\))/).flatMap((part) => {
      const selector = parent ? nestedSelector(part.trim(), parent) : part.trim()
      return [...classRule(selector, rule.style), ...[...rule.cssRules].flatMap((inner) => flatten(inner, selector))]
    })
  // What follows a nested rule or stands in a nested group.
  return parent && rule instanceof CSSNestedDeclarations ? classRule(parent, rule.style) : []
}

function nestedSelector(selector: string, parent: string) {
  return selector.includes('&') ? selector.replaceAll('&', parent) : `${parent} ${selector}`
}

function classRule(selector: string, { cssText }: CSSStyleDeclaration): ClassRule[] {
  const classes = selector.replace(/\([^)]*\)/g, '').match(/\.[\w-]+/g) ?? []
  if (classes.length === 0 || !cssText) return []
  return [{ classes: classes.map((name) => name.slice(1)), text: `${selector}{${cssText}}` }]
}
