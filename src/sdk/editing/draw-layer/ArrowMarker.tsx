/** The arrowhead at the ends of drawn lines. */
export function ArrowMarker({ id, fill, stroke }: { id: string; fill: string; stroke: string }) {
  return (
    <defs>
      <marker
        id={id}
        markerUnits="strokeWidth"
        markerWidth="6"
        markerHeight="6"
        viewBox="0 0 12 12"
        refX="6"
        refY="6"
        orient="auto-start-reverse"
      >
        <path d="M2,2 L10,6 L2,10 L7,6 L2,2" fill={fill} stroke={stroke} strokeWidth="2" />
      </marker>
    </defs>
  )
}
