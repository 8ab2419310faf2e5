const studentLefts = [25.5, 112.5, 199, 286]

/** The teacher's board, and its line on every student's screen. One of them draws attention. */
export function LoginIllustration() {
  return (
    <svg width="376" height="255" viewBox="0 0 376 255" fill="none" strokeLinecap="round" style={{ marginTop: 61 }}>
      <rect x="84" y="12.5" width="208" height="130" rx="12" fill="#191E22" />
      <rect x="92" y="20.5" width="192" height="114" rx="6" fill="#25313A" />
      <path d="M118 40v73h136.5" stroke="#6F777E" strokeWidth="2" strokeLinejoin="round" />
      <path d="M118 99.5c20-44 46-60 66-27s44 28 70.5-22" stroke="#fff" strokeWidth="4" />
      <circle cx="184" cy="72.5" r="6" fill="#FFB65D" />

      <g stroke="#8FB8FA" strokeWidth="2" strokeDasharray="2.5 4.5">
        <path d="M188 146.5v26" />
        <path d="M58 190.5v-2a14 14 0 0 1 14-14h232a14 14 0 0 1 14 14v2" />
        <path d="M145 177v13.5M231.5 177v13.5" />
      </g>
      {studentLefts.map((left, index) => (
        <g key={left} transform={`translate(${left} 193)`}>
          <rect width="64.5" height="42" rx="5" fill="#fff" stroke="#B0CEFF" strokeWidth="1.5" />
          <path d="M12 28c7-15 14-15 20-8s13 6 20-6" stroke={index === 1 ? '#FFB65D' : '#1764E0'} strokeWidth="2.5" />
          <path d="M24 47.5h16.5" stroke="#B0CEFF" strokeWidth="3" />
        </g>
      ))}
    </svg>
  )
}
