import {
  arrowLeftPath,
  arrowRightPath,
  backspacePath,
  checkPath,
  crosshairSimplePath,
  keyboardPath,
  magnifyingGlassMinusPath,
  magnifyingGlassPlusPath,
  pencilSimplePath,
  plusCirclePath,
  xCirclePath,
} from '@shared/iconPaths'
import type { SVGProps } from 'react'

/** Drawings of the Phosphor set. */
const signs = {
  ic_edit: pencilSimplePath,
  ic_zoom_in: magnifyingGlassPlusPath,
  ic_zoom_out: magnifyingGlassMinusPath,
  ic_origin: crosshairSimplePath,
  ic_cancel: xCirclePath,
  ic_add_function: plusCirclePath,
  ic_keyboard_normal: keyboardPath,
  ic_keyboard_back: backspacePath,
  ic_keyboard_enter: checkPath,
  ic_keyboard_left: arrowLeftPath,
  ic_keyboard_right: arrowRightPath,
}

/** What the curves look like, in a square of 48 with the axes in its middle. */
const curves = {
  img_linear: 'M8 40 40 8',
  img_quadratic: 'M10 6q14 44 28 0',
  img_power: 'M27 5q1 15 16 16M5 27q15 1 16 16',
  img_exponent: 'M5 22q21 0 27-17',
  img_logarithm: 'M27 43q0-25 16-29',
  ic_trigono: 'M5 24q6-24 12.5 0t12.5 0 12.5 0',
}

export type MathFunctionIconType = keyof typeof signs | keyof typeof curves

interface MathFunctionIconProps extends Omit<SVGProps<SVGSVGElement>, 'type'> {
  type: MathFunctionIconType
}

/** The icons of function plots and their editor. They are as large as the text around them. */
export function MathFunctionIcon({ type, ...props }: MathFunctionIconProps) {
  if (type in signs)
    return (
      <svg viewBox="0 0 256 256" width="1em" height="1em" fill="currentColor" aria-hidden {...props}>
        <path d={signs[type as keyof typeof signs]} />
      </svg>
    )
  return (
    <svg viewBox="0 0 48 48" width="1em" height="1em" fill="none" stroke="currentColor" aria-hidden {...props}>
      <path d="M4 24h40M24 4v40" opacity="0.35" />
      <path d={curves[type as keyof typeof curves]} strokeWidth="2.5" strokeLinecap="round" />
    </svg>
  )
}
