/** Says why a formula can't be read. Users only see that it can't. */
export class LatexLexError extends Error {
  constructor(
    message: string,
    /** Index of the character in the LaTeX. */
    readonly pos: number,
  ) {
    super(`${message} at ${pos}`)
  }
}

export type TokenType = 'number' | 'symbol' | 'function' | 'frac' | 'sqrt' | 'log' | 'operatorname' | 'sign' | 'end'

export interface Token {
  type: TokenType
  /** As the evaluated expression has it: "pi" for \pi, "*" for \times. */
  text: string
  pos: number
}

type Lexeme = readonly [type: TokenType, text: string]

/** What each command means. \log is read apart: it may have a base. */
const lexemeTokenTable = new Map<string, Lexeme>([
  ['\\times', ['sign', '*']],
  ['\\cdot', ['sign', '*']],
  ['\\div', ['sign', '/']],
  ['\\pi', ['symbol', 'pi']],
  ['\\frac', ['frac', '/']],
  ['\\sqrt', ['sqrt', 'sqrt']],
  ['\\log', ['log', 'log']],
  ['\\lg', ['log', 'log']],
  ['\\ln', ['function', 'log']],
  ['\\operatorname', ['operatorname', '']],
  ['\\abs', ['function', 'abs']],
  ['\\arcsin', ['function', 'asin']],
  ['\\arccos', ['function', 'acos']],
  ['\\arctan', ['function', 'atan']],
  ...['sin', 'cos', 'tan', 'csc', 'sec', 'cot'].map((name) => [`\\${name}`, ['function', name]] as const),
])

/** A blank, also the one that LaTeX writes as a backslash and a blank. */
const blank = /(?:\s|\\ )+/y
const command = /\\[a-zA-Z]+/y
const number = /\d+(?:\.\d*)?/y

export function tokenizeLatex(latex: string): Token[] {
  const tokens: Token[] = []
  let pos = 0
  const read = (pattern: RegExp) => {
    pattern.lastIndex = pos
    return pattern.exec(latex)?.[0]
  }
  const add = ([type, text]: Lexeme, length: number) => {
    tokens.push({ type, text, pos })
    pos += length
  }

  while ((pos += read(blank)?.length ?? 0) < latex.length) {
    const digits = read(number)
    const name = read(command)
    const character = latex[pos]
    if (digits) add(['number', digits], digits.length)
    else if (name) {
      const lexeme = lexemeTokenTable.get(name)
      if (!lexeme) throw new LatexLexError(`unknown command "${name}"`, pos)
      add(lexeme, name.length)
    } else if (/[a-zA-Z]/.test(character)) add(['symbol', character], 1)
    else if ('+-*/^_,|(){}[]'.includes(character)) add(['sign', character], 1)
    else throw new LatexLexError(`unrecognized character "${character}"`, pos)
  }
  tokens.push({ type: 'end', text: '', pos })
  return tokens
}
