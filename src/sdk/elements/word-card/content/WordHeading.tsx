/*
 * Shows the heading of an element and, unless the element is Chinese, its soundmark and a button
 * for the recording.
 */
import { PronounceAudioButton } from './PronounceAudioButton'
import type { WordElementProps } from './WordElementModel'

/** What the element is about. English words can be heard. */
export function WordHeading({ model: { ctrlElement, data } }: WordElementProps) {
  // Without a recording there is no url, and the button is left out.
  const source = data.getIn('pronounceSource')?.url
  return (
    <>
      <span className="heading">{ctrlElement.getHeading()}</span>
      {!ctrlElement.isChinese() && (
        <>
          <span className="soundmark">{ctrlElement.getSoundmark()}</span>
          {source && <PronounceAudioButton source={source} />}
        </>
      )}
    </>
  )
}
