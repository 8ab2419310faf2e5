import type { TimeSpan } from '../../../save-info/values/TimeSpanParser'
import type { MediaModel } from '../MediaModel'
import { addPlayPoint, isFull, playPointSeconds, timeText } from '../playPoints'
import type { MediaPlayer } from './MediaPlayer'
import { PlayerButton } from './PlayerControls'
import { MarkIcon, RemoveIcon } from './playerIcons'

interface PlayPointsProps {
  model: MediaModel
  player: MediaPlayer
}

const pointsOf = ({ data }: MediaModel): TimeSpan[] => data.getIn('playPoints') ?? []

/** Marks the moment that plays, so that the teacher finds it again. */
export function MarkButton({ model, player }: PlayPointsProps) {
  const points = pointsOf(model)
  const mark = () => {
    const marked = addPlayPoint(points, player.currentTime)
    if (marked !== points) model.ctrlElement.setPlayPoints(marked)
  }
  return (
    <PlayerButton label="标记播放点" isDisabled={isFull(points) || player.currentTime === 0} onClick={mark}>
      <MarkIcon />
    </PlayerButton>
  )
}

export function PlayPoints({ model, player }: PlayPointsProps) {
  const { ctrlElement } = model
  const points = pointsOf(model)
  const jump = (seconds: number) => {
    ctrlElement.setCurrentTime(seconds)
    void player.play()
  }
  return (
    <div className="orvu__controls-row orvu__controls-2">
      {points.map((point) => {
        const seconds = playPointSeconds(point)
        const time = timeText(seconds)
        return (
          <span key={point.ticks} className="orvu__play-point-container">
            <button type="button" className="orvu__play-point" data-sec={seconds} onClick={() => jump(seconds)}>
              {time}
            </button>
            {ctrlElement.isInEditMode() && (
              <PlayerButton
                label={`删除 ${time}`}
                className="orvu__play-point-close"
                onClick={() => ctrlElement.setPlayPoints(points.filter((other) => other !== point))}
              >
                <RemoveIcon />
              </PlayerButton>
            )}
          </span>
        )
      })}
    </div>
  )
}
