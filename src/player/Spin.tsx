export function Spin() {
  return (
    <div className="spin spin-spinning" aria-live="polite" aria-busy="true">
      <span className="spin-dot spin-dot-spin">
        {[1, 2, 3, 4].map((dot) => (
          <i key={dot} className="spin-dot-item" />
        ))}
      </span>
    </div>
  )
}
