/**
 * Message in place of a formula, breaking anywhere to fit narrow boxes.
 */
export function UnsupportedMathFormula() {
  return <div style={{ wordBreak: 'break-all' }}>暂不支持该元素：MathFormula</div>
}
