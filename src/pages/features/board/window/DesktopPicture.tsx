import styles from './BoardWindow.module.css'

/** The desktop as it was when the teacher began to write on it, in the place where it lies on the screen. */
export function DesktopPicture({ path }: { path?: string }) {
  if (!path) return null
  const place = { left: -window.screenX, top: -window.screenY, width: screen.width, height: screen.height }
  return <img className={styles.desktopPicture} style={place} src={window.__shell?.fileAddress(path) ?? path} alt="" />
}
