/** From a stored font size to the pixel size of a formula inside an activity. */
export function pound2FormulaPx(size: number): number {
  return Math.floor(size / 1.14)
}
