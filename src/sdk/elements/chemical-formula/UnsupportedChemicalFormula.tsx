export function UnsupportedChemicalFormula() {
  return <div style={{ fontSize: 16, color: '#333' }}>该化学方程式暂不支持</div>
}
