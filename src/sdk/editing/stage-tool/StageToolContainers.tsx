/*
 * Thin div wrappers that give the page tools their class names and inline looks. The theme
 * supplies the looks, and the caller's own style is spread last, so it wins over theme and
 * defaults.
 */
import type { ComponentProps, CSSProperties } from 'react'
import './StageToolContainers.css'

/** The look of the page tools along the bottom of the stage. */
export interface StageToolBoxTheme {
  layout: Pick<CSSProperties, 'justifyContent'>
  slot: Pick<CSSProperties, 'boxShadow' | 'borderRadius' | 'border'> & { bgColor?: string }
  popup?: Pick<CSSProperties, 'boxShadow' | 'borderRadius' | 'backgroundColor' | 'padding'>
}

type BoxProps = ComponentProps<'div'>
type ThemedProps = BoxProps & { theme: StageToolBoxTheme }

/**
 * The caller's class follows the fixed one instead of replacing it; without one, trimEnd removes
 * the space left over.
 */
function Box({ name, className = '', ...box }: BoxProps & { name: string }) {
  return <div {...box} className={`${name} ${className}`.trimEnd()} />
}

/** `width`: of the stage, in pixels. */
export function PcLayerStyle({ theme, width, style, ...box }: ThemedProps & { width: number }) {
  const { justifyContent } = theme.layout
  return <Box {...box} name="orvu-tool-layer orvu-tool-layer-pc" style={{ justifyContent, width, ...style }} />
}

export function MobileLayerStyle({ theme, style, ...box }: ThemedProps) {
  const { justifyContent } = theme.layout
  return <Box {...box} name="orvu-tool-layer" style={{ justifyContent, width: '100vw', ...style }} />
}

export function PcToolSlotStyle({ theme, style, ...box }: ThemedProps) {
  // bgColor is no CSS property, so it is taken out and handed on as background.
  const { bgColor, ...look } = theme.slot
  return <Box {...box} name="orvu-tool-slot" style={{ ...look, background: bgColor, ...style }} />
}

export function TeachToolSlotStyle({ isShow, ...box }: BoxProps & { isShow: boolean }) {
  // Hiding just changes the class; the children stay mounted and keep their state.
  return <Box {...box} name={`orvu-teach-tools orvu-teach-tools-${isShow ? 'shown' : 'hidden'}`} />
}

export function SlideToolSlotStyle(props: BoxProps) {
  return <div {...props} />
}

/** Around a tool and the popup above it. */
export function PopupStyled(props: BoxProps) {
  return <Box {...props} name="orvu-tool-popup" />
}

const defaultPopup = {
  borderRadius: '4px',
  boxShadow: '1px 1px 16px 0 rgb(0 0 0 / 20%)',
  backgroundColor: '#fff',
  padding: '0 18px',
}

export function PopupContentStyled({ theme, style, ...box }: ThemedProps) {
  // Later spreads win: a theme that sets only padding keeps the white background, and a theme
  // without popup keeps all the defaults.
  return <Box {...box} name="orvu-tool-popup-content" style={{ ...defaultPopup, ...theme.popup, ...style }} />
}
