import { EllipsisText } from '@pages/ui-kit'
import styles from './GroupNameLabel.module.css'

/** Some names were stored in URI form. */
function decodeName(name: string) {
  try {
    return decodeURIComponent(name)
  } catch {
    return name
  }
}

export const GroupNameLabel = ({ name = '', onClick }: { name?: string; onClick?: () => void }) => (
  <div className={styles.name} onClick={onClick}>
    <EllipsisText text={decodeName(name)} ellipsis />
  </div>
)
