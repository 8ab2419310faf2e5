/** A look by its name and its two main colours. */
export const skinLabel = (name: string, top: string, bottom: string) => (
  <>
    <i className="workbench-swatch" style={{ background: `linear-gradient(${top} 50%, ${bottom} 50%)` }} />
    {name}
  </>
)
