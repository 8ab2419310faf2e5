import {
  all,
  create,
  type ConstantNode,
  type FunctionNode,
  type MathNode,
  type OperatorNode,
  type SymbolNode,
} from 'mathjs'

// Roots of negative numbers and the like give NaN, not complex numbers.
const math = create(all, { predictable: true })

const constants = ['x', 'pi', 'e']
const operators = ['+', '-', '*', '/', '^']
const functions = 'abs sqrt pow exp log log10 sin cos tan csc sec cot asin acos atan'.split(' ')

/**
 * Makes a function of x out of an expression. Expressions come from courseware files too, and the library's language
 * can do more than arithmetic: anything else is refused before it runs.
 */
export function plotExpression(expression: string): (x: number) => number {
  const tree = math.parse(expression)
  checkNode(tree)
  const compiled = tree.compile()
  const scope = { x: 0 }
  return (x) => {
    scope.x = x
    const value: unknown = compiled.evaluate(scope)
    return typeof value === 'number' ? value : NaN
  }
}

function checkNode(node: MathNode) {
  if (!isArithmetic(node)) throw new Error(`"${node.toString()}" can't be plotted.`)
  const parts = node.type === 'FunctionNode' ? (node as FunctionNode).args : childrenOf(node)
  parts.forEach(checkNode)
}

function isArithmetic(node: MathNode): boolean {
  switch (node.type) {
    case 'ParenthesisNode':
      return true
    case 'ConstantNode':
      return typeof (node as ConstantNode).value === 'number'
    case 'SymbolNode':
      return constants.includes((node as SymbolNode).name)
    case 'OperatorNode':
      return operators.includes((node as OperatorNode).op)
    case 'FunctionNode':
      return functions.includes((node as FunctionNode<SymbolNode>).fn.name)
    default:
      return false
  }
}

function childrenOf(node: MathNode): MathNode[] {
  const children: MathNode[] = []
  node.forEach((child) => children.push(child))
  return children
}
