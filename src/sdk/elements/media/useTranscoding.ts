import { useEffect, useState } from 'react'
import { useService } from '../../kernel/di/useService'
import { ITranscodeService, type TranscodeResult } from '../../kernel/ids/ITranscodeService'
import { uuid } from '../../kernel/utils/uuid'
import type { HttpUri } from '../../save-info/links/links'
import { fileOf, type MediaModel } from './MediaModel'

/** While editing, waits until the courseware service has made the file playable. Answers whether it can be played. */
export function useTranscoding(model: MediaModel, isTranscodable = true): boolean {
  const { data, ctrlElement } = model
  const service = useService(ITranscodeService)
  const [finishedHash, setFinishedHash] = useState<string>()
  const isNeeded = isTranscodable && ctrlElement.isInEditMode()
  const { hash, url } = fileOf(model)

  // Undoing an earlier edit may bring the old address back; then the answer is known already.
  useEffect(() => {
    if (!isNeeded) return undefined
    const transcodeKey = uuid()
    const callback = ({ transcodedUrl }: TranscodeResult) => {
      setFinishedHash(hash)
      if (!transcodedUrl || transcodedUrl === url) return
      const { _extraInfo }: HttpUri = data.getIn('source')
      const source: HttpUri = { _type: 'HttpUri', hash, url: transcodedUrl, miniUrl: '', _extraInfo }
      // Nobody edited anything, but the next save takes the new file along.
      data.set('source', source, { UNSAFE_STATE_REVERSIBLE: false })
    }
    void service.transcode(hash, { transcodeKey, callback })
    return () => service.unRegister(hash, transcodeKey)
  }, [service, data, isNeeded, hash, url])

  return !isNeeded || finishedHash === hash
}
