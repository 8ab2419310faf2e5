import type { ReactNode } from 'react'

function Drawing({ children }: { children: ReactNode }) {
  return (
    <svg viewBox="0 0 300 186" fill="none" stroke="#9DC1F7" strokeWidth="3" strokeLinecap="round" aria-hidden>
      <path d="M40 166h220" />
      {children}
    </svg>
  )
}

/** A slide torn in two. */
export function BrokenSlide() {
  return (
    <Drawing>
      <path d="M146 36H78a8 8 0 0 0-8 8v82a8 8 0 0 0 8 8h56l10-22-14-18 18-20-12-18z" fill="#E8F1FF" />
      <path d="M166 36h56a8 8 0 0 1 8 8v82a8 8 0 0 1-8 8h-68l10-22-14-18 18-20-12-18z" fill="#E8F1FF" />
      <path d="M88 62h30M88 80h20M190 110h22M150 134v32" />
      <circle cx="206" cy="66" r="10" fill="#FFB65D" stroke="none" />
    </Drawing>
  )
}

/** A cloud whose cable is out. */
export function LostCloud() {
  return (
    <Drawing>
      <path d="M112 108a26 26 0 0 1-2-52 42 42 0 0 1 80-8 30 30 0 0 1 4 60z" fill="#E8F1FF" strokeLinejoin="round" />
      <path d="M150 108v14M142 122h16v8h-16zM150 166v-10M142 156v-8M158 156v-8M142 156h16" />
      <circle cx="172" cy="139" r="6" fill="#FFB65D" stroke="none" />
    </Drawing>
  )
}
