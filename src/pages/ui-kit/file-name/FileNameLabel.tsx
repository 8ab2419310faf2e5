import { Tooltip } from 'antd'
import { useEffect, useRef, useState, type FocusEvent, type KeyboardEvent, type MouseEventHandler } from 'react'
import { splitExtension } from '@shared/fileNames'
import { FileKind, getFileKind } from '../file-icon/FileKind'
import { getFileIcon } from '../file-icon/getFileIcon'
import { joinClasses } from '../joinClasses'
import { Space } from '../space/Space'
import { TextInput, type TextInputHandle } from '../text-input/TextInput'
import { decodeFileName } from './decodeFileName'
import styles from './FileNameLabel.module.css'
import { HighlightText } from './HighlightText'

type FaultOfName = string | void

export interface FileNameLabelProps {
  /** Possibly percent-encoded. */
  name: string
  extIcon?: string
  onClick?: MouseEventHandler
  onDoubleClick?: MouseEventHandler
  className?: string
  maxLength?: number
  /** Pixels of the field. */
  maxWidth?: number
  /** With both the name is typed; the owner ends that by clearing `edit`. */
  editable?: boolean
  edit?: boolean
  /**
   * The text when the field is left, and with Enter. What it gives says why the name can't be taken: it is shown, and
   * the field stays open.
   */
  onInputBlur?: (text: string) => FaultOfName | Promise<FaultOfName>
  /** Escape leaves everything as it was. */
  onInputCancel?: () => void
  searchText?: string
}

/** Versions and endings stand last, so a name that is too long loses its middle. */
const keptLetters = 12

export function FileNameLabel(props: FileNameLabelProps) {
  const start = useRef<HTMLSpanElement>(null)
  const [isTipShown, setTipShown] = useState(false)
  const isCut = () => start.current!.scrollWidth > start.current!.clientWidth
  const { name, extIcon, onClick, onDoubleClick, className, searchText } = props
  if (props.editable && props.edit) return <FileNameField {...props} />

  const shownName = decodeFileName(name)
  const letters = [...shownName]
  // A find may lie across the cut.
  const middle = searchText || letters.length <= keptLetters ? letters.length : letters.length - keptLetters
  const isClickable = Boolean(onClick || onDoubleClick)
  return (
    <Tooltip
      title={name}
      open={isTipShown}
      onOpenChange={(isWanted) => setTipShown(isWanted && isCut())}
      placement="bottomLeft"
      arrow={false}
      mouseEnterDelay={0.5}
      styles={{ root: { paddingTop: 7 } }}
    >
      <div
        className={joinClasses(styles.fileName, isClickable && styles.click, className)}
        onClick={onClick}
        onDoubleClick={onDoubleClick}
      >
        <img className={styles.icon} src={getFileIcon(extIcon)} alt="" />
        <span className={styles.name}>
          <span ref={start} className={styles.start}>
            <HighlightText text={letters.slice(0, middle).join('')} searchText={searchText} />
          </span>
          <span className={styles.end}>{letters.slice(middle).join('')}</span>
        </span>
      </div>
    </Tooltip>
  )
}

function FileNameField(props: FileNameLabelProps) {
  const { name, extIcon, className, maxLength = 30, maxWidth = 300, onInputBlur, onInputCancel } = props
  const field = useRef<TextInputHandle>(null)
  const { place, isSeen } = useIsSeen()
  const [fault, setFault] = useState<string>()
  async function report() {
    const input = field.current?.input
    if (!input) return
    // What is typed while the name is being saved would go with the field.
    input.readOnly = true
    setFault((await onInputBlur?.(input.value)) || undefined)
    input.readOnly = false
  }

  function cancelWithEscape(event: KeyboardEvent) {
    if (event.key !== 'Escape' || event.nativeEvent.isComposing || !onInputCancel) return
    event.preventDefault()
    onInputCancel()
  }
  /** A new name rarely means another kind of file. */
  function selectStem({ target }: FocusEvent<HTMLInputElement>) {
    const [stem] = getFileKind(extIcon) === FileKind.folder ? [target.value] : splitExtension(target.value)
    if (!fault) target.setSelectionRange(0, stem.length)
  }

  return (
    <Space size={8} onKeyDown={cancelWithEscape}>
      <img className={styles.icon} src={getFileIcon(extIcon)} alt="" />
      {/* It stays until the name is changed, and goes and comes with its page. Dialogs that open meanwhile cover it. */}
      <Tooltip title={fault} open={Boolean(fault) && isSeen} placement="bottomLeft" zIndex={999}>
        <div ref={place}>
          <TextInput
            ref={field}
            autoFocus
            initialValue={name}
            maxLength={maxLength}
            className={joinClasses(styles.fileName, styles.editFileName, className)}
            style={{ maxWidth }}
            onFocus={selectStem}
            onChange={() => setFault(undefined)}
            onEnter={() => void report()}
            onBlur={() => void report()}
          />
        </div>
      </Tooltip>
    </Space>
  )
}

/** Not while another page or tab is open, or the field is scrolled away. */
function useIsSeen() {
  const place = useRef<HTMLDivElement>(null)
  const [isSeen, setSeen] = useState(true)
  useEffect(() => {
    const observer = new IntersectionObserver((entries) => setSeen(entries.at(-1)!.isIntersecting))
    observer.observe(place.current!)
    return () => observer.disconnect()
  }, [])
  return { place, isSeen }
}
