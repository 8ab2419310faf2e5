import { ruledPaperConstants } from '../ruledPaperConstants'

const { linePitch } = ruledPaperConstants

/** From the top of a line, px: small letters fill the room in the middle, and stand on the third rule. */
const rules = [39, 69, 114, 143]

/** Four rules for each line of the text. */
export function RuledPaperLines({ count, color }: { count: number; color?: string }) {
  return (
    <svg className="orvu__ruled-paper-lines" style={{ height: count * linePitch }} stroke={color} aria-hidden>
      {Array.from({ length: count }, (_, line) =>
        rules.map((rule) => {
          const y = line * linePitch + rule
          return <line key={y} x1="0" x2="100%" y1={y} y2={y} />
        }),
      )}
    </svg>
  )
}
