import { useRef, type ButtonHTMLAttributes } from 'react'
import { usePressShield } from '../../../ui/usePressShield'

/** A button that can be pressed without taking hold of the card. */
export function CardButton(props: ButtonHTMLAttributes<HTMLButtonElement>) {
  const button = useRef<HTMLButtonElement>(null)
  usePressShield(button)
  return <button ref={button} type="button" data-orvu-cursor="pointer" {...props} />
}
