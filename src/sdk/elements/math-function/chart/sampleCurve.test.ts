/*
 * Checks where sampled curves break. Each expression is sampled over a fixed view, the points are
 * split wherever one has no value, and the two ends of each piece are compared with the expected
 * places.
 */
import { expect, test } from 'vitest'
import { plotExpression } from '../formula/plotExpression'
import { sampleCurve } from './sampleCurve'

const view = { x: { start: -10, end: 10 }, y: { start: -10, end: 10 } }

// Without a negative zero.
const round = (value: number) => Number(value.toFixed(2)) + 0

/** The pieces of a curve by the places where each begins and ends. Outside the view the height doesn't matter. */
function piecesOf(expression: string) {
  // A missing value closes a piece only if it has points, so several in a row open no empty ones.
  // The last piece may still be empty and is filtered out below.
  const pieces: [x: number, y: number][][] = [[]]
  // With 333 steps over a width of 20, the breaks at 0, 2 or -3 fall between samples and have to
  // be searched for.
  for (const [x, y] of sampleCurve(plotExpression(expression), view, 333)) {
    if (!Number.isNaN(y)) pieces.at(-1)!.push([x, y])
    else if (pieces.at(-1)!.length > 0) pieces.push([])
  }
  const height = (y: number) => (y > 10 ? 'above' : y < -10 ? 'below' : round(y))
  const end = ([x, y]: [number, number]) => [round(x), height(y)]
  return pieces.filter((piece) => piece.length > 0).map((piece) => [end(piece[0]), end(piece.at(-1)!)])
}

const half = Math.PI / 2

/**
 * The branches of the tangent that fit wholly into the view: -1 stands for the one from -1.57 to
 * 1.57.
 */
const tangentPieces = [-5, -3, -1, 1, 3].map((odd) => [
  [round(odd * half), 'below'],
  [round((odd + 2) * half), 'above'],
])

// prettier-ignore
for (const [expression, ...pieces] of [
  ['x/2', [[-10, -5], [10, 5]]],
  ['x^3', [[-10, 'below'], [10, 'above']]],
  ['1/x', [[-10, -0.1], [0, 'below']], [[0, 'above'], [10, 0.1]]],
  ['1/(x^2-4)', [[-10, 0.01], [-2, 'above']], [[-2, 'below'], [2, 'below']], [[2, 'above'], [10, 0.01]]],
  ['sqrt(x-1)', [[1, 0], [10, 3]]],
  ['sqrt(4-x^2)', [[-2, 0], [2, 0]]],
  ['log(x+3)', [[-3, 'below'], [10, 2.56]]],
  ['abs(x)/x', [[-10, -1], [0, -1]], [[0, 1], [10, 1]]],
  ['pow(x,1/(3))', [[-10, -2.15], [10, 2.15]]],
  ['tan(x)', [[-10, -0.65], [round(-5 * half), 'above']], ...tangentPieces, [[round(5 * half), 'below'], [10, 0.65]]],
  ['asin(x/20)*sqrt(-1-x^2)'],
] as [string, ...unknown[]][])
  test(`y = ${expression} is drawn in ${pieces.length} pieces`, () => expect(piecesOf(expression)).toEqual(pieces))
