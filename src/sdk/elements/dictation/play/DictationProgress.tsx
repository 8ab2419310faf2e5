/*
 * Shows how far the reading has come, as a number and as a bar whose current part fills by a CSS
 * animation. It reads the player's state without subscribing, so a parent has to render it again
 * on changes.
 */
import { ticksToSeconds } from '../../../kernel/effects/ticks'
import type { DictationWord, SettingInfo } from '../records/dictationRecords'
import { DictationPlayState, type DictationPlayer } from './DictationPlayer'

/** Seconds that a word is expected to take. Its recording may differ a little. */
const getPlayTime = ({ readingFrequency, readingInterval }: SettingInfo, { duration }: DictationWord) =>
  ticksToSeconds(duration) * readingFrequency + readingInterval

/** A bar with a part for each word. */
export function DictationProgress({ player }: { player: DictationPlayer }) {
  const { wordCurrentIndex, playState } = player.getState()
  const { settingInfo, unitsInfos, count } = player.model.data.getSome(['settingInfo', 'unitsInfos', 'count'])
  // The parts come from the words, the label and the gap mark from count, so the two must agree.
  const words = unitsInfos.flatMap(({ wordsInfos }) => wordsInfos)
  return (
    <div className="orvu__dictation-progress">
      <p className="progress-tips">
        <span className="current-num">{wordCurrentIndex}</span>/{count}
      </p>
      <div className="progress-list">
        {words.map((word, index) => {
          const number = index + 1
          // A word of 0.8 seconds read twice with an interval of 5 takes 0.8 * 2 + 5 = 6.6
          // seconds. Pausing freezes the animation where it is, as the player's countdown keeps
          // its remaining time.
          const animation = {
            animationDuration: `${getPlayTime(settingInfo, word)}s`,
            animationPlayState: playState === DictationPlayState.PAUSE ? 'paused' : 'running',
          }
          return (
            <div key={index} className="progress-item">
              {number < wordCurrentIndex && <div className="progress-current" />}
              {number === wordCurrentIndex && <div className="progress-current progress-playing" style={animation} />}
            </div>
          )
        })}
        {wordCurrentIndex < count && (
          <div className="progress-gap" style={{ left: `${(100 * wordCurrentIndex) / count}%` }} />
        )}
      </div>
    </div>
  )
}
