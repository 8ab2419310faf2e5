/*
 * Draws an item as a background, its content and a last span that carries the class of the check
 * status. The content is the item's own text unless the caller passes children. Ends of CSS
 * transitions and animations are handed to the control element, so its next steps depend on the
 * stylesheet really running them. The shadow view shares the background but takes its size from
 * the caller instead of the item's data.
 */
import { mediaAddress } from '@shared/judgeAddress'
import type { ReactNode, TransitionEvent } from 'react'
import { SafeImage } from '../../../../ui/SafeImage'
import type { ActivityItemModel } from '../ActivityItemModel'
import { ActivityItemText } from './ActivityItemText'
import './ActivityItem.css'

interface ActivityItemViewProps {
  model: ActivityItemModel
  /** In place of the item's text. */
  children?: ReactNode
}

export function ActivityItemView({ model, children = <ActivityItemText model={model} /> }: ActivityItemViewProps) {
  const { ctrlElement, data } = model
  const { cssStyle, className, checkStatusClass } = data.getSome(['cssStyle', 'className', 'checkStatusClass'])
  const handleTransitionEnd = (event: TransitionEvent) => {
    // The browser fires this event once for each property that was in transition, so the others
    // are skipped to keep one move from being reported several times.
    if (event.propertyName === 'transform') ctrlElement.afterTranslation()
  }
  return (
    <div
      className={`activity-item ${className}`}
      style={cssStyle}
      onTransitionEnd={handleTransitionEnd}
      onAnimationEnd={(event) => ctrlElement.afterAnimation(event)}
    >
      <ActivityItemBackground model={model} {...data.fullSize} />
      {children}
      <span className={checkStatusClass} />
    </div>
  )
}

interface BackgroundProps {
  model: ActivityItemModel
  width: number
  height: number
}

function ActivityItemBackground({ model, width, height }: BackgroundProps) {
  const { background, stroke, strokeThickness, roundRadius } = model.data.getSome([
    'background',
    'stroke',
    'strokeThickness',
    'roundRadius',
  ])
  const url = mediaAddress(background?.source?.url)
  // A picture replaces the box altogether: stroke, radius and colour are not applied to it.
  if (url) return <SafeImage className="item-image" src={url} style={{ width, height }} />
  // A thickness of 0 gives no border, and a thickness without a colour gives a transparent one.
  const border = strokeThickness ? `${strokeThickness}px solid ${stroke?.color ?? 'transparent'}` : undefined
  return (
    <div
      className="item-box"
      style={{ width, height, borderRadius: roundRadius, backgroundColor: background?.color, border }}
    />
  )
}

/** A material as it would lie in a container. */
export function ShadowItemView({ model, width, height }: BackgroundProps) {
  const { cssStyle, className } = model.data.getSome(['cssStyle', 'className'])
  return (
    <div className={`activity-item ${className}`} style={cssStyle}>
      <ActivityItemBackground model={model} width={width} height={height} />
    </div>
  )
}
