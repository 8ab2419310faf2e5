import { ConstantNode, FunctionNode, OperatorNode, SymbolNode, type MathNode } from 'mathjs'
import { tokenizeLatex, type Token, type TokenType } from './tokenizeLatex'

const operatorNames = { '+': 'add', '-': 'subtract', '*': 'multiply', '/': 'divide', '^': 'pow' } as const
type Operator = keyof typeof operatorNames

const closingTokens: Record<string, string> = { '(': ')', '{': '}', '|': '|' }

/** What an argument without parentheses may be made of: "\sin 2x" has one factor after another, "\sin x\cos x" not. */
const plainFactors: TokenType[] = ['number', 'symbol', 'frac', 'sqrt']

/** Says which part of a formula makes no sense. */
export class LatexParseError extends Error {
  constructor(
    message: string,
    readonly token: Token,
  ) {
    super(`${message} at ${token.pos}`)
  }
}

/** Reads the right-hand side of "y =". Its only variable is x. */
export class LatexExpressionParser {
  private tokens: Token[]
  private index = 0
  /** A bar then ends the value: it can't begin another one. */
  private isInBars = false

  constructor(latex: string) {
    this.tokens = tokenizeLatex(latex)
  }

  parse(): MathNode {
    const expression = this.nextExpression()
    if (this.currentToken.type !== 'end') this.fail('expected the end of the formula')
    return expression
  }

  private nextExpression(): MathNode {
    let left = this.nextTerm()
    while (this.isSign('+', '-')) left = operation(this.nextToken().text as Operator, left, this.nextTerm())
    return left
  }

  private nextTerm(): MathNode {
    let left = this.nextFactor()
    for (;;) {
      if (this.isSign('*', '/')) left = operation(this.nextToken().text as Operator, left, this.nextFactor())
      else if (this.startsPrimary()) left = operation('*', left, this.nextImplicitFactor())
      else return left
    }
  }

  /** "x2" is rather a slip than x times 2. */
  private nextImplicitFactor(): MathNode {
    if (this.currentToken.type === 'number') this.fail('expected * before the number')
    return this.nextPower()
  }

  private nextFactor(): MathNode {
    if (!this.isSign('-')) return this.nextPower()
    this.nextToken()
    return negative(this.nextPower())
  }

  private nextPower(): MathNode {
    let base = this.nextPrimary()
    while (this.isSign('^')) {
      this.nextToken()
      base = operation('^', base, this.nextPrimary())
    }
    return base
  }

  private nextPrimary(): MathNode {
    // Where a value has to come, a bar begins one.
    if (!this.startsPrimary() && !this.isSign('|')) this.fail('expected a value')
    if (this.currentToken.type === 'sign') return this.nextGrouping()
    const token = this.nextToken()
    switch (token.type) {
      case 'number':
        return new ConstantNode(Number(token.text))
      case 'symbol':
        if (!['x', 'e', 'pi'].includes(token.text)) throw new LatexParseError('Only allow variable x', token)
        return new SymbolNode(token.text)
      case 'frac':
        return operation('/', this.nextPrimary(), this.nextPrimary())
      case 'sqrt':
        return this.nextRoot()
      case 'log':
        return this.nextLogarithm()
      case 'operatorname':
        return new FunctionNode(this.nextOperatorName(), [this.nextArgument()])
      default:
        return this.nextCall(token.text)
    }
  }

  /** Between a function and its argument there may be an exponent: "\sin^2x" is the square of "\sin x". */
  private nextCall(name: string): MathNode {
    if (!this.isSign('^')) return new FunctionNode(name, [this.nextArgument()])
    this.nextToken()
    const exponent = this.nextPrimary()
    // "\sin^{-1}" means another function.
    if (exponent.type !== 'ConstantNode') this.fail('expected a number as the exponent of a function')
    return operation('^', new FunctionNode(name, [this.nextArgument()]), exponent)
  }

  private nextGrouping(): MathNode {
    const { text: opener } = this.nextToken()
    const wasInBars = this.isInBars
    this.isInBars = opener === '|'
    const content = this.nextExpression()
    this.isInBars = wasInBars
    this.take(closingTokens[opener])
    return opener === '|' ? new FunctionNode('abs', [content]) : content
  }

  private nextRoot(): MathNode {
    if (!this.isSign('[')) return new FunctionNode('sqrt', [this.nextPrimary()])
    this.nextToken()
    const degree = this.nextExpression()
    this.take(']')
    return new FunctionNode('pow', [this.nextPrimary(), operation('/', new ConstantNode(1), degree)])
  }

  /** Without a base it's the common one. */
  private nextLogarithm(): MathNode {
    if (!this.isSign('_')) return new FunctionNode('log', [this.nextArgument(), new ConstantNode(10)])
    this.nextToken()
    const isBraced = this.isSign('{')
    if (isBraced) this.nextToken()
    if (this.currentToken.type !== 'number') this.fail('expected a number as the base of the logarithm')
    const base = new ConstantNode(Number(this.nextToken().text))
    if (isBraced) this.take('}')
    return new FunctionNode('log', [this.nextArgument(), base])
  }

  private nextOperatorName(): string {
    this.take('{')
    let name = ''
    while (this.currentToken.type === 'symbol') name += this.nextToken().text
    this.take('}')
    return name
  }

  private nextArgument(): MathNode {
    if (!plainFactors.includes(this.currentToken.type)) return this.nextPrimary()
    let argument = this.nextPower()
    while (plainFactors.includes(this.currentToken.type)) argument = operation('*', argument, this.nextImplicitFactor())
    return argument
  }

  private get currentToken(): Token {
    return this.tokens[this.index]
  }

  private nextToken(): Token {
    return this.tokens[this.index++]
  }

  private isSign(...signs: string[]): boolean {
    return this.currentToken.type === 'sign' && signs.includes(this.currentToken.text)
  }

  private startsPrimary(): boolean {
    if (this.currentToken.type === 'end') return false
    return this.currentToken.type !== 'sign' || this.isSign('(', '{') || (this.isSign('|') && !this.isInBars)
  }

  private take(sign: string) {
    if (!this.isSign(sign)) this.fail(`expected '${sign}'`)
    this.nextToken()
  }

  private fail(message: string): never {
    throw new LatexParseError(message, this.currentToken)
  }
}

function operation(sign: Operator, left: MathNode, right: MathNode): MathNode {
  return new OperatorNode(sign, operatorNames[sign], [left, right])
}

function negative(value: MathNode): MathNode {
  return new OperatorNode('-', 'unaryMinus', [value])
}
