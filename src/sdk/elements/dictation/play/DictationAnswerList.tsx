/*
 * Lists a card's words with their phonetic symbols and meanings in a dialog of the stage's size,
 * where each word can be heard. While it is mounted, the stage's shortcuts and the display button
 * are off, and unmounting brings them back. A single ClipPlayer serves the whole list, so a new
 * word replaces the one that is playing.
 */
import { useEffect, useRef, useState, type CSSProperties } from 'react'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { CrossIcon } from '../../../ui/icons'
import { PageDialog } from '../../../ui/tool-window/PageDialog'
import { SoundIcon } from '../../media/player/playerIcons'
import type { DictationCardModel } from '../DictationCardModel'
import { dictationNetworkErrorModal } from '../dictationNetworkErrorModal'
import type { DictationWord } from '../records/dictationRecords'
import { ClipPlayer } from './ClipPlayer'
import { getWordAudioList } from './dictationClips'
import './dictationAnswers.css'

const dialog = new PageDialog('DICTATION_ANSWER_ID')

/** Shows the words over the whole page, for the class to check what it has written. */
export function showAnswer(model: DictationCardModel) {
  dialog.show(<DictationAnswerList model={model} onClose={dialog.close} />)
}

interface AnswerListProps {
  model: DictationCardModel
  onClose(): void
}

function DictationAnswerList({ model, onClose }: AnswerListProps) {
  useStageAtRest(onClose)
  const { playingWord, play } = useWordPlayer(model)
  const { settingInfo, unitsInfos } = model.data.getSome(['settingInfo', 'unitsInfos'])
  // Reading in order keeps the units with their titles. Any other mode puts the words into one
  // group without a title, in their stored order. Units of 3 and 2 words are thus numbered 1 to 3
  // and 1 to 2 in the first case, 1 to 5 in the second.
  const groups =
    settingInfo.readingMode === 'order'
      ? unitsInfos.map(({ title, wordsInfos }) => ({ title, words: wordsInfos }))
      : [{ title: undefined, words: unitsInfos.flatMap(({ wordsInfos }) => wordsInfos) }]

  // The size is read when the list renders and handed to the style sheet as custom properties.
  const { width, height } = serviceAccessor.stageService.getSize()
  const size = { '--answer-width': `${width}px`, '--answer-height': `${height}px` } as CSSProperties
  return (
    <div className="orvu__dictation-answer" role="dialog" aria-modal="true" aria-label="听写答案" style={size}>
      <button type="button" className="dictation-answer-close" aria-label="关闭" onClick={onClose}>
        <CrossIcon />
      </button>
      <div className="dictation-answer-inner">
        {groups.map(({ title, words }, groupIndex) => (
          <section key={groupIndex} className="dictation-answer-item">
            {title !== undefined && <h2 className="dictation-answer-title">{title}</h2>}
            <ol className="dictation-answer-list">
              {words.map((word, index) => (
                <li key={index} className="dictation-answer-list-item">
                  <div className="dictation-answer-detail">
                    <span className="dictation-answer-content">
                      {index + 1}.{word.word}
                    </span>
                    <span className="dictation-answer-phonetic-symbol">{word.phoneticSymbol}</span>
                    <button
                      type="button"
                      className={`dictation-answer-sound ${word === playingWord ? 'is-playing' : ''}`}
                      aria-label={`朗读${word.word}`}
                      onClick={() => play(word)}
                    >
                      <SoundIcon />
                    </button>
                  </div>
                  <div className="dictation-answer-interpretation">{word.wordInterpretation}</div>
                </li>
              ))}
            </ol>
          </section>
        ))}
      </div>
    </div>
  )
}

/** Neither the stage's keys nor the host's exit button are of use under the answers. Escape closes them. */
function useStageAtRest(onClose: () => void) {
  // The effect depends on onClose, so a caller should pass a stable function. A new one at each
  // render would switch the shortcuts and the button on and off again every time.
  useEffect(() => {
    const { stageService } = serviceAccessor
    const closeOnEscape = (event: KeyboardEvent) => {
      if (event.key !== 'Escape') return
      event.stopPropagation()
      onClose()
    }
    stageService.setShowDisplayBtn({ isShow: false })
    stageService.disableShortcuts()
    // Listening in the capture phase gets Escape before the elements below the document, and
    // stopPropagation then keeps it from them.
    document.addEventListener('keydown', closeOnEscape, true)
    return () => {
      document.removeEventListener('keydown', closeOnEscape, true)
      stageService.enableShortcuts()
      stageService.setShowDisplayBtn({ isShow: true })
    }
  }, [onClose])
}

/** Where the voices take turns, hearing a word again gives its next reading. */
function useWordPlayer(card: DictationCardModel) {
  const [playingWord, setPlayingWord] = useState<DictationWord>()
  // Created once per mount through the lazy initialiser. The effect below releases its media when
  // the list goes away.
  const [player] = useState(() => new ClipPlayer(card))
  useEffect(() => () => player.release(), [player])
  // A ref, since the count only picks the next reading and needs no render.
  const last = useRef<{ word?: DictationWord; count: number }>({ count: 0 })

  const play = (word: DictationWord) => {
    if (!navigator.onLine) {
      dictationNetworkErrorModal.showNetworkError()
      return
    }
    // Words are compared as objects, and another word starts again at 0. With two readings,
    // pressing one word three times plays readings 0, 1 and 0, as 2 % 2 is 0.
    const count = word === last.current.word ? last.current.count : 0
    last.current = { word, count: count + 1 }
    const readings = getWordAudioList(card.data.get('settingInfo'), word)
    // Replacing a clip also drops its callback, so the end of the previous word can't clear the
    // mark of the new one. A clip that fails ends as well and clears its mark.
    player.play(readings[count % readings.length], () => setPlayingWord(undefined))
    setPlayingWord(word)
  }
  return { playingWord, play }
}
