/*
 * An expression has two written forms. The plot evaluates "log(x)", "asin(x)" and "pow(x,1/(3))"; courseware files hold
 * "ln(x)", "arcsin(x)" and "root((3),x)" for the same.
 */

export function toStoredFunctionString(expression: string): string {
  const named = expression
    .replace(/[" ]/g, '')
    .replace(/(?<![a-z])asin/, 'arcsin')
    .replace(/(?<![a-z])acos/, 'arccos')
  const withRoots = rewriteCalls(named, 'pow', ([base, exponent], call) =>
    exponent?.startsWith('1/') ? `root(${exponent.slice(2)},${base})` : call,
  )
  return rewriteCalls(withRoots, 'log', (args, call) => (args.length === 1 ? `ln(${args[0]})` : call))
}

export function toEvaluableExpression(stored: string): string {
  const named = stored
    .replace(/\|([^|]*)\|/g, 'abs($1)')
    .replaceAll('ln', 'log')
    .replaceAll('arcsin', 'asin')
    .replaceAll('arccos', 'acos')
  return rewriteCalls(named, 'root', ([degree, radicand], call) => {
    if (radicand === undefined) return call
    // The stored form keeps the parentheses: each way there and back would add a pair.
    const exponent = /^\([^()]*\)$/.test(degree) ? degree : `(${degree})`
    return `pow(${radicand},1/${exponent})`
  })
}

/** Calls inside the arguments of others are rewritten first. */
function rewriteCalls(expression: string, name: string, rewrite: (args: string[], call: string) => string): string {
  let text = expression
  for (let start = text.lastIndexOf(`${name}(`); start >= 0; start = text.lastIndexOf(`${name}(`, start - 1)) {
    const call = readCall(text, start + name.length)
    if (call) text = text.slice(0, start) + rewrite(call.args, text.slice(start, call.end)) + text.slice(call.end)
    if (start === 0) break
  }
  return text
}

/** What stands between the parenthesis at `open` and its partner. Nothing when it is never closed. */
function readCall(text: string, open: number): { args: string[]; end: number } | undefined {
  const args: string[] = []
  let depth = 0
  let argStart = open + 1
  for (let index = open; index < text.length; index++) {
    const character = text[index]
    if (character === '(') depth++
    if (character === ')') depth--
    if (depth === 0 || (depth === 1 && character === ',')) {
      args.push(text.slice(argStart, index))
      argStart = index + 1
    }
    if (depth === 0) return { args, end: index + 1 }
  }
  return undefined
}
