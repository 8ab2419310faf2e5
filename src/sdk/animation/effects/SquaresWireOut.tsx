import type { EffectProps } from '../../kernel/effects/effectRegistries'
import { SquaresWireSurface } from '../transitions/SquaresWireSurface'
import { invisible } from './elementEffects'

const place = { left: 348, top: 179, width: 502, height: 282, zIndex: 999 }

/** A demonstration of drawing by the graphics processor. It has a fixed place and goes on until it is ended. */
export function SquaresWireOut({ status, children }: EffectProps) {
  const isGone = status === 'playing' || status === 'end'
  return (
    <>
      <div className="orvu-effect" style={isGone ? invisible : undefined}>
        {children}
      </div>
      {status === 'playing' && <SquaresWireSurface color="#4ba2f9" isLooping style={place} />}
    </>
  )
}
