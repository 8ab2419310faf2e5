import { useIsOpen } from '@pages/features/shared'
import { Button, Modal } from '@pages/ui-kit'
import dialog from '../dialogs.module.css'
import { setWallpaper } from './setWallpaper'
import styles from './WallpaperPreviewModal.module.css'

/** Shows the picture as students will see it. */
export function WallpaperPreviewModal({ picture, onClose }: { picture: string; onClose: () => void }) {
  const isOpen = useIsOpen()
  async function set() {
    if ((await setWallpaper(picture)) && isOpen()) onClose()
  }
  return (
    <Modal open width={548} header={null}>
      <div className={styles.heading}>远程设置学生壁纸</div>
      <div className={styles.note}>学生机开启还原时，设备重启后壁纸会还原仅单次设置有效</div>
      <div className={styles.screen}>
        <img className={styles.picture} src={window.__shell?.fileAddress(picture)} alt="" />
      </div>
      <div className={dialog.footer}>
        <Button onClick={onClose}>取 消</Button>
        <Button type="primary" onClick={() => void set()}>
          确 定
        </Button>
      </div>
    </Modal>
  )
}
