import type { ReactNode } from 'react'
import { createIcon } from './createIcon'
import { phosphorPaths } from './phosphorPaths'

/** A drawing of Phosphor on a square grid of the icon's own. */
function onGrid(grid: number, path: string): ReactNode {
  return <path transform={`scale(${grid / 256})`} d={path} />
}

function filledIcon(name: string, grid: number, path: string) {
  return createIcon(name, `0 0 ${grid} ${grid}`, onGrid(grid, path))
}

function strokedIcon(name: string, viewBox: string, strokeWidth: number, path: string) {
  return createIcon(
    name,
    viewBox,
    <path
      d={path}
      fill="none"
      stroke="currentColor"
      strokeWidth={strokeWidth}
      strokeLinecap="round"
      strokeLinejoin="round"
    />,
  )
}

const draw = phosphorPaths

// What the kit's own controls use.
export const CloseIcon = filledIcon('CloseIcon', 1024, draw.x.regular)
export const CloseCircleIcon = filledIcon('CloseCircleIcon', 14, draw['x-circle'].fill)
/** A disc with "!" cut out; turned upside down it reads "i". */
export const NoticeIcon = filledIcon('NoticeIcon', 1024, draw['warning-circle'].fill)
export const SuccessIcon = filledIcon('SuccessIcon', 1024, draw['check-circle'].fill)
export const MinimizeIcon = createIcon(
  'MinimizeIcon',
  '0 0 1024 1024',
  <rect x="144" y="500" width="736" height="64" rx="32" />,
)
export const MaximizeIcon = filledIcon('MaximizeIcon', 16, draw.square.regular)
export const RestoreIcon = filledIcon('RestoreIcon', 16, draw['copy-simple'].regular)
export const BackIcon = filledIcon('BackIcon', 1024, draw['caret-left'].regular)
export const ArrowLeftIcon = filledIcon('ArrowLeftIcon', 1024, draw['arrow-left'].regular)
export const PasswordShownIcon = filledIcon('PasswordShownIcon', 1024, draw.eye.regular)
export const PasswordHiddenIcon = filledIcon('PasswordHiddenIcon', 1024, draw['eye-slash'].regular)
export const SearchIcon = filledIcon('SearchIcon', 1024, draw['magnifying-glass'].regular)
export const RefreshIcon = filledIcon('RefreshIcon', 1024, draw['arrow-clockwise'].regular)
export const CheckIcon = filledIcon('CheckIcon', 1024, draw.check.regular)

// Ticks, signs and arrows.
export const CheckCircleFilledIcon = filledIcon('CheckCircleFilledIcon', 1024, draw['check-circle'].fill)
export const TickIcon = strokedIcon('TickIcon', '0 0 20 20', 1.66667, 'M4 10.5 8.2 14.7 16.2 5.8')
export const MinusCircleIcon = filledIcon('MinusCircleIcon', 14, draw['minus-circle'].regular)
export const PlusCircleIcon = filledIcon('PlusCircleIcon', 1024, draw['plus-circle'].regular)
export const CrossCircleIcon = filledIcon('CrossCircleIcon', 1024, draw['x-circle'].fill)
export const InfoCircleIcon = filledIcon('InfoCircleIcon', 1024, draw.info.regular)
export const RightCircleIcon = filledIcon('RightCircleIcon', 1024, draw['caret-circle-right'].regular)
export const ArrowDownIcon = filledIcon('ArrowDownIcon', 1024, draw['arrow-down'].bold)
export const ArrowUpIcon = filledIcon('ArrowUpIcon', 1024, draw['arrow-up'].bold)
export const ChevronDownSmallIcon = filledIcon('ChevronDownSmallIcon', 12, draw['caret-down'].bold)
export const ChevronDownIcon = filledIcon('ChevronDownIcon', 1024, draw['caret-down'].regular)
export const NextPageIcon = strokedIcon('NextPageIcon', '0 0 28 28', 2, 'M10.5 6 18.5 14 10.5 22')
export const CaretDownIcon = createIcon('CaretDownIcon', '0 0 1024 1024', <path d="M160 336h704L512 720z" />)
export const CaretUpSmallIcon = createIcon('CaretUpSmallIcon', '0 0 8 4', <path d="M4 0l4 4H0z" />)

// Tools.
export const ClearIcon = createIcon('ClearIcon', '0 0 16 16', <g id="clear">{onGrid(16, draw.broom.regular)}</g>)
export const DeleteIcon = createIcon(
  'DeleteIcon',
  '0 0 16 16',
  <g id="delete" opacity="0.9">
    {onGrid(16, draw.trash.regular)}
  </g>,
)
export const EditIcon = strokedIcon(
  'EditIcon',
  '0 0 16 16',
  1,
  'M2.5 14h11M3.5 11.5V9.2l6.6-6.6a.8.8 0 0 1 1.1 0l1.2 1.2a.8.8 0 0 1 0 1.1L5.8 11.5z',
)
export const MoreHorizontalIcon = createIcon(
  'MoreHorizontalIcon',
  '0 0 16 16',
  <g opacity="0.9">{onGrid(16, draw['dots-three'].regular)}</g>,
)
export const MoreVerticalIcon = filledIcon('MoreVerticalIcon', 16, draw['dots-three-vertical'].regular)
export const CommentIcon = filledIcon('CommentIcon', 16, draw['chat-circle-dots'].regular)
export const MagnifierIcon = filledIcon('MagnifierIcon', 14, draw['magnifying-glass'].regular)
export const PauseIcon = filledIcon('PauseIcon', 1024, draw.pause.fill)
export const PlayIcon = filledIcon('PlayIcon', 1024, draw.play.regular)
export const LockIcon = strokedIcon(
  'LockIcon',
  '0 0 16 16',
  1,
  'M4 6.5h8a1 1 0 0 1 1 1V13a1 1 0 0 1-1 1H4a1 1 0 0 1-1-1V7.5a1 1 0 0 1 1-1zM5.5 6.5V4.5a2.5 2.5 0 0 1 5 0v2M8 9.5v1.5',
)
export const UnlockIcon = strokedIcon(
  'UnlockIcon',
  '0 0 16 16',
  1,
  'M4 6.5h8a1 1 0 0 1 1 1V13a1 1 0 0 1-1 1H4a1 1 0 0 1-1-1V7.5a1 1 0 0 1 1-1zM5.5 6.5V4.5a2.5 2.5 0 0 1 4.9-.7M8 9.5v1.5',
)
export const FolderAddIcon = strokedIcon(
  'FolderAddIcon',
  '0 0 18 17',
  1.125,
  'M9.5 14H2.6a1 1 0 0 1-1-1V3.5a1 1 0 0 1 1-1h3.5l2 2h6.3a1 1 0 0 1 1 1V8.5M14 10.5v5M11.5 13h5',
)
export const LoadingIcon = createIcon(
  'LoadingIcon',
  '0 0 16 16',
  <>
    <radialGradient id="pa-loading" gradientUnits="userSpaceOnUse" cx="8" cy="8" r="7">
      <stop stopColor="#4E5969" />
      <stop offset="1" stopColor="#4E5969" stopOpacity="0.5" />
    </radialGradient>
    {[0, 45, 90, 135, 180, 225, 270, 315].map((angle) => (
      <path key={angle} fill="url(#pa-loading)" transform={`rotate(${angle} 8 8)`} d="M7.3 1h1.4v4H7.3z" />
    ))}
  </>,
)

// Files and pictures of things.
const pageWithLine = (
  <>
    <path d={draw.file.regular} />
    <path d="M88 176h80a8 8 0 0 1 0 16H88a8 8 0 0 1 0-16z" />
  </>
)
export const FilePasteIcon = createIcon(
  'FilePasteIcon',
  '0 0 16 16',
  <g id="file-paste" transform="scale(0.0625)">
    {pageWithLine}
  </g>,
)
export const FileIcon = createIcon(
  'FileIcon',
  '0 0 12 14',
  <g transform="scale(0.067) translate(-38.5 -23.5)">{pageWithLine}</g>,
)
export const ViewModuleIcon = createIcon(
  'ViewModuleIcon',
  '0 0 16 16',
  <path
    id="view-module"
    d="M3 2.5h10a1 1 0 0 1 1 1v9a1 1 0 0 1-1 1H3a1 1 0 0 1-1-1v-9a1 1 0 0 1 1-1zM2 5.5h12M4.5 8.2h7M4.5 10.8h4.5"
    fill="none"
    stroke="currentColor"
    strokeLinecap="round"
  />,
)
export const VxFileIcon = createIcon(
  'VxFileIcon',
  '0 0 24 24',
  <>
    <filter id="pa-vx-shadow" x="-20%" y="-20%" width="140%" height="160%">
      <feDropShadow dx="0" dy="0.5" stdDeviation="0.5" floodOpacity="0.25" />
    </filter>
    <path d="M5 2h9.5v4a1.5 1.5 0 0 0 1.5 1.5h4V20.5A1.5 1.5 0 0 1 18.5 22h-13A1.5 1.5 0 0 1 4 20.5V3a1 1 0 0 1 1-1z" />
    <path opacity="0.5" d="M14.5 2 20 7.5h-4A1.5 1.5 0 0 1 14.5 6z" />
    <path
      filter="url(#pa-vx-shadow)"
      d="M7.5 11.5l.9 6 3.6-6M12.8 11.5l3.2 6M17.7 11.5l-6.2 6"
      fill="none"
      stroke="#fff"
      strokeWidth="1.5"
    />
  </>,
)
export const CloseCircleLargeIcon = createIcon(
  'CloseCircleLargeIcon',
  '0 0 160 160',
  <>
    <circle cx="80" cy="80" r="40" />
    <rect x="60" y="77" width="40" height="6" rx="3" fill="#fff" opacity="0.8" transform="rotate(45 80 80)" />
    <rect x="60" y="77" width="40" height="6" rx="3" fill="#fff" transform="rotate(-45 80 80)" />
  </>,
)
export const DashIcon = createIcon('DashIcon', '0 0 12 3', <rect width="12" height="3" rx="1" />)
export const DigitOneIcon = createIcon(
  'DigitOneIcon',
  '0 0 8 17',
  <path opacity="0.7" d="M3 15 4.8 5.2 2 6.7l.3-1.8L6 2.5h1.3L5 15z" />,
)
export const SquareOutlineIcon = createIcon(
  'SquareOutlineIcon',
  '0 0 19 20',
  <rect
    x="2"
    y="2.5"
    width="15"
    height="15"
    rx="1"
    fill="none"
    stroke="currentColor"
    strokeWidth="1.2"
    opacity="0.6"
  />,
)
export const TabMarkerIcon = createIcon('TabMarkerIcon', '0 0 3 14', <path d="M0 0a3 3 0 0 1 3 3v8a3 3 0 0 1-3 3z" />)
export const TextIcon = strokedIcon(
  'TextIcon',
  '0 0 15 16',
  1.2,
  'M2 5C2 3.3 2.7 2.8 4 2.8c2.3 0 4.7 0 7 0C12.3 2.8 13 3.3 13 5M7.5 2.8V13.5M5.5 13.5h4',
)
