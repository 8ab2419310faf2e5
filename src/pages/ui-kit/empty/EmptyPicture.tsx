import type { ReactNode } from 'react'
import { EmptyImage } from './EmptyImage'

const line = '#8FB8FA'
const paleLine = '#B0CEFF'
const ground = '#F2F3F5'
const spot = '#FFB65D'

const classSearch = (
  <>
    <rect x="62" y="24" width="88" height="102" rx="8" />
    <path d="M78 46h40M78 62h24" stroke={paleLine} strokeWidth="4" />
    <circle cx="132" cy="78" r="26" fill="#fff" />
    <path d="M151 97l22 22" strokeWidth="5" />
    <circle cx="132" cy="78" r="6" fill={spot} stroke="none" />
  </>
)

/** Light blue lines and one amber spot, on a grid of 240 by 160 units. */
const drawings: Record<EmptyImage, ReactNode> = {
  networkError: (
    <>
      <rect x="60" y="21" width="120" height="78" rx="9" />
      <path d="M120 99v26M95 125h50" />
      <path d="M98 57q22-19 44 0M107 67q13-10 26 0" stroke={paleLine} strokeWidth="4" />
      <circle cx="120" cy="77" r="4" fill={paleLine} stroke="none" />
      <circle cx="180" cy="95" r="15" fill={spot} stroke="none" />
      <path d="M174 89l12 12M186 89l-12 12" stroke="#fff" strokeWidth="3" />
    </>
  ),
  empty: (
    <>
      <path d="M72 76l16-34h64l16 34v44a6 6 0 0 1-6 6H78a6 6 0 0 1-6-6z" />
      <path d="M72 76h28c0 12 8 18 20 18s20-6 20-18h28" />
      <path d="M104 30l-6-10M120 26V14M136 30l6-10" stroke={paleLine} strokeWidth="4" />
      <circle cx="120" cy="62" r="7" fill={spot} stroke="none" />
    </>
  ),
  loginOut: (
    <>
      <rect x="60" y="28" width="120" height="90" rx="9" />
      <circle cx="104" cy="62" r="12" />
      <path d="M82 100c2-14 10-20 22-20s20 6 22 20" />
      <path d="M142 58h22M142 74h14" stroke={paleLine} strokeWidth="4" />
      <circle cx="180" cy="112" r="15" fill={spot} stroke="none" />
      <path d="M173 112h13M181 106.5l5.5 5.5-5.5 5.5" stroke="#fff" strokeWidth="3" />
    </>
  ),
  searchEmpty: classSearch,
  classSearchEmpty: classSearch,
  classEmpty: (
    <>
      <rect x="66" y="20" width="108" height="62" rx="7" />
      <path d="M84 62q12-30 24-12t24-10" stroke={paleLine} strokeWidth="4" />
      <circle cx="150" cy="38" r="6" fill={spot} stroke="none" />
      <path d="M56 104h32v24M62 104v24M104 104h32v24M110 104v24M152 104h32v24M158 104v24" />
    </>
  ),
  fileEmpty: (
    <>
      <path d="M62 46a7 7 0 0 1 7-7h28l12 13h62a7 7 0 0 1 7 7v60a7 7 0 0 1-7 7H69a7 7 0 0 1-7-7z" />
      <path d="M62 68h116" stroke={paleLine} />
      <path d="M82 90h34M82 104h20" stroke={paleLine} strokeWidth="4" />
      <circle cx="154" cy="98" r="8" fill={spot} stroke="none" />
    </>
  ),
  deviceEmpty: (
    <>
      <rect x="52" y="34" width="84" height="58" rx="7" />
      <path d="M94 92v26M74 118h40" />
      <rect x="124" y="64" width="64" height="46" rx="6" fill="#fff" />
      <path d="M156 110v16M142 126h28" />
      <path d="M68 52h28M68 64h16" stroke={paleLine} strokeWidth="4" />
      <circle cx="156" cy="87" r="7" fill={spot} stroke="none" />
    </>
  ),
}

export function EmptyPicture({ kind, className }: { kind: EmptyImage; className: string }) {
  return (
    <svg
      className={className}
      viewBox="0 0 240 160"
      fill="none"
      stroke={line}
      strokeWidth="2.5"
      strokeLinecap="round"
      strokeLinejoin="round"
    >
      <ellipse cx="120" cy="133" rx="84" ry="8" fill={ground} stroke="none" />
      {drawings[kind]}
    </svg>
  )
}
