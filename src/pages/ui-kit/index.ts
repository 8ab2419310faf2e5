export { Alert, type AlertProps } from './alert/Alert'
export { Button, type ButtonProps } from './button/Button'
export { onFirstClick } from './button/onFirstClick'
export { Checkbox, type CheckboxProps } from './checkbox/Checkbox'
export { Confirm } from './confirm/Confirm'
export type { ConfirmHandle, ConfirmProps, ConfirmTexts, ConfirmType } from './confirm/ConfirmDialog'
export { DataTable } from './data-table/DataTable'
export { useTableHeight } from './data-table/useTableHeight'
export { fileTableStyles } from './data-table/fileTableStyles'
export { Dropdown } from './dropdown/Dropdown'
export { DropdownSelect, type DropdownSelectProps } from './dropdown/DropdownSelect'
export { Empty, type EmptyProps } from './empty/Empty'
export { EmptyImage } from './empty/EmptyImage'
export { FileKind, fileKindExtensions, getFileKind } from './file-icon/FileKind'
export { fileKindIcons } from './file-icon/fileKindIcons'
export { getFileIcon } from './file-icon/getFileIcon'
export { decodeFileName } from './file-name/decodeFileName'
export { FileNameLabel, type FileNameLabelProps } from './file-name/FileNameLabel'
export { HighlightText } from './file-name/HighlightText'
export type { IconProps } from './icons/createIcon'
export {
  ArrowDownIcon,
  ArrowLeftIcon,
  ArrowUpIcon,
  BackIcon,
  CaretDownIcon,
  CaretUpSmallIcon,
  CheckCircleFilledIcon,
  CheckIcon,
  ChevronDownIcon,
  ChevronDownSmallIcon,
  ClearIcon,
  CloseCircleIcon,
  CloseCircleLargeIcon,
  CloseIcon,
  CommentIcon,
  CrossCircleIcon,
  DashIcon,
  DeleteIcon,
  DigitOneIcon,
  EditIcon,
  FileIcon,
  FilePasteIcon,
  FolderAddIcon,
  InfoCircleIcon,
  LoadingIcon,
  LockIcon,
  MagnifierIcon,
  MaximizeIcon,
  MinimizeIcon,
  MinusCircleIcon,
  MoreHorizontalIcon,
  MoreVerticalIcon,
  NextPageIcon,
  NoticeIcon,
  PasswordHiddenIcon,
  PasswordShownIcon,
  PauseIcon,
  PlayIcon,
  PlusCircleIcon,
  RefreshIcon,
  RestoreIcon,
  RightCircleIcon,
  SearchIcon,
  SquareOutlineIcon,
  SuccessIcon,
  TabMarkerIcon,
  TextIcon,
  TickIcon,
  UnlockIcon,
  ViewModuleIcon,
  VxFileIcon,
} from './icons/kitIcons'
export { ToolIcon, type ToolIconName, type ToolIconProps } from './icons/ToolIcon'
export { inputPatterns } from './inputPatterns'
export { joinClasses } from './joinClasses'
export { SmallWindow } from './layout/SmallWindow'
export { Layout, type LayoutProps } from './layout/Layout'
export type { WindowToolbarProps } from './layout/WindowToolbar'
export { LogoHeader, ProductLogo } from './logo/LogoHeader'
export { mainTabRoutes } from './mainTabRoutes'
export { setModalDefaults } from './modal/Dialog'
export { LeaveButton } from './modal/LeaveButton'
export { Modal, useLeaveModal, type LeaveModal, type ModalHandle, type ModalProps } from './modal/Modal'
export { useLeaveQuestion } from './modal/useLeaveQuestion'
export { IconImg, type IconImgProps } from './nav-icons/IconImg'
export { navIcons, type NavIconName } from './nav-icons/navIcons'
export { CircleProgress, type CircleProgressProps } from './progress/CircleProgress'
export { Progress, type ProgressProps } from './progress/Progress'
export { Radio, type RadioProps } from './radio/Radio'
export { RadioGroup, type RadioGroupProps } from './radio/RadioGroup'
export { RefreshBtn } from './refresh/RefreshBtn'
export { Space, SpaceContext, type SpaceProps } from './space/Space'
export { Spin } from './spin/Spin'
export { Tab } from './tab/Tab'
export { EllipsisText, type EllipsisTextProps } from './text/EllipsisText'
export { TextInput, type TextInputHandle, type TextInputProps } from './text-input/TextInput'
export { ThemeProvider } from './theme/ThemeProvider'
export { showGeneralMessage, showMessage, speakWhileHidden, type MessageOptions } from './toast/showMessage'
export { showToast, type Toast, type ToastOptions } from './toast/showToast'
export { ToastManager } from './toast/ToastManager'
export { Tooltip, type TooltipProps } from './tooltip/Tooltip'
