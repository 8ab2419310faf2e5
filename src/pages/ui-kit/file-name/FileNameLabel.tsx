import { Tooltip } from 'antd'
import { useRef, type KeyboardEvent, type MouseEventHandler } from 'react'
import { getFileIcon } from '../file-icon/getFileIcon'
import { joinClasses } from '../joinClasses'
import { Space } from '../space/Space'
import { TextInput, type TextInputHandle } from '../text-input/TextInput'
import { EllipsisText } from '../text/EllipsisText'
import { decodeFileName } from './decodeFileName'
import styles from './FileNameLabel.module.css'
import { HighlightText } from './HighlightText'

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
  /** The text when the field is left, and with Enter. */
  onInputBlur?: (text: string) => void
  searchText?: string
}

export function FileNameLabel(props: FileNameLabelProps) {
  const { name, extIcon, onClick, onDoubleClick, className, searchText } = props
  if (props.editable && props.edit) return <FileNameField {...props} />

  const shownName = decodeFileName(name)
  const isClickable = Boolean(onClick || onDoubleClick)
  return (
    <Tooltip
      title={name}
      placement="bottomLeft"
      arrow={false}
      mouseEnterDelay={0.5}
      // It lies over the next row, which mustn't wait for it to go.
      styles={{ root: { paddingTop: 7, pointerEvents: 'none' } }}
    >
      <div
        className={joinClasses(styles.fileName, isClickable && styles.click, className)}
        onClick={onClick}
        onDoubleClick={onDoubleClick}
      >
        <img className={styles.icon} src={getFileIcon(extIcon)} alt="" />
        <EllipsisText
          text={shownName}
          textComponent={<HighlightText text={shownName} searchText={searchText} />}
          ellipsis
          title={null}
        />
      </div>
    </Tooltip>
  )
}

function FileNameField({ name, extIcon, className, maxLength = 30, maxWidth = 300, onInputBlur }: FileNameLabelProps) {
  const field = useRef<TextInputHandle>(null)
  const report = () => onInputBlur?.(field.current?.input?.value ?? '')
  // While Chinese is composed, Enter belongs to the input method.
  const reportWithEnter = ({ key, nativeEvent }: KeyboardEvent) =>
    key === 'Enter' && !nativeEvent.isComposing && report()
  return (
    <Space size={8} onKeyDown={reportWithEnter}>
      <img className={styles.icon} src={getFileIcon(extIcon)} alt="" />
      <TextInput
        ref={field}
        autoFocus
        autoSelect
        initialValue={name}
        maxLength={maxLength}
        className={joinClasses(styles.fileName, styles.editFileName, className)}
        style={{ maxWidth }}
        onBlur={report}
      />
    </Space>
  )
}
