/**
 * Lists the skins a poem page can have, each tying a background to two colours that go with it. A
 * page stores the background id, and getSkinIndex finds the skin again by an exact match of that
 * id.
 */
interface PoetrySkin {
  id: number
  /** Colour of the title, the author and the translation. */
  themeBrush: string
  /** Colour of what is marked as important. */
  keyPointBrush: string
  backgroundId: string
}

/**
 * The order matters: the first skin is the default and the one taken for unknown ids, and new
 * translation lines get its theme colour.
 */
export const poetrySkins: readonly PoetrySkin[] = [
  { id: 11, themeBrush: '#781222', keyPointBrush: '#9b162c', backgroundId: '6679C2C90E7D420CA068319D1B93E4A0' },
  { id: 12, themeBrush: '#127191', keyPointBrush: '#168fb8', backgroundId: '43813EB7F32A43B99B384BC7128D94A7' },
  { id: 13, themeBrush: '#006b3b', keyPointBrush: '#008549', backgroundId: '6CCEFFCC8A5943838C78D3B14A1823DB' },
  { id: 21, themeBrush: '#870f16', keyPointBrush: '#a2121a', backgroundId: 'AFBF3DB5D41E4669BD2C3BCEBB8AE356' },
  { id: 22, themeBrush: '#4b2475', keyPointBrush: '#7337b3', backgroundId: '38F7835856E344CAB372916D5203142F' },
  { id: 23, themeBrush: '#7d4000', keyPointBrush: '#a25300', backgroundId: '15E485AD97B042C0808F0A07ADE328E4' },
  { id: 31, themeBrush: '#154ea4', keyPointBrush: '#1a5fc7', backgroundId: '1BED27341759446FBF791787888E67B1' },
  { id: 32, themeBrush: '#842e1f', keyPointBrush: '#ab3b27', backgroundId: 'C002BEE2B45A43F29D854871F26B36CC' },
  { id: 33, themeBrush: '#006c66', keyPointBrush: '#00918a', backgroundId: 'F53305216BBB4366BD45C91ABC6F75C7' },
]

/**
 * Follows whatever skin stands first.
 */
export const defaultPoetryBackgroundId = poetrySkins[0].backgroundId

/** -1 for an id that no skin has. */
export const getSkinIndex = (backgroundId?: string) =>
  poetrySkins.findIndex((skin) => skin.backgroundId === backgroundId)
