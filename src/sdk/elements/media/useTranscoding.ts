import { useEffect } from 'react'
import { useService } from '../../kernel/di/useService'
import { ITranscodeService, type TranscodeResult } from '../../kernel/ids/ITranscodeService'
import { uuid } from '../../kernel/utils/uuid'
import type { HttpUri, Link } from '../../save-info/links/links'
import type { MediaModel } from './MediaModel'

/** While editing, waits until the courseware service has made the file playable. Answers whether it can be played. */
export function useTranscoding({ data, ctrlElement }: MediaModel, isTranscodable = true): boolean {
  const service = useService(ITranscodeService)
  const isNeeded = isTranscodable && ctrlElement.isInEditMode()

  useEffect(() => {
    if (!isNeeded) return undefined
    const source: HttpUri | undefined = data.getIn('source')
    const { hash = '' } = source ?? {}
    const transcodeKey = uuid()
    const callback = ({ transcodedUrl }: TranscodeResult) => {
      const transcoded =
        source && transcodedUrl && transcodedUrl !== source.url && transcodedSource(source, transcodedUrl)
      // Nobody edited anything, but the next save takes the new file along.
      const options = { UNSAFE_STATE_REVERSIBLE: false }
      data.merge({ hasTranscoded: true, ...(transcoded && { source: transcoded }) }, options)
    }
    void service.transcode(hash, { transcodeKey, callback })
    return () => service.unRegister(hash, transcodeKey)
  }, [service, data, isNeeded])

  return !isNeeded || Boolean(data.get('hasTranscoded'))
}

function transcodedSource({ hash, _extraInfo }: HttpUri, url: string): Link {
  return { _type: 'HttpUri', hash, url, miniUrl: '', _extraInfo: _extraInfo && { ..._extraInfo } }
}
