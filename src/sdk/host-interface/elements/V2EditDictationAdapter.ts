import type { DictationCardModel } from '../../elements/dictation/DictationCardModel'
import type { DictationContent } from '../../elements/dictation/records/dictationRecords'
import type { DictationPageData, PageWord } from '../../elements/dictation/tool-page/dictationPageData'
import type { FetchReading } from '../../elements/dictation/tool-page/downloadReadings'
import { insertDictationCards } from '../../elements/dictation/tool-page/insertDictationCards'
import {
  dictationFeedback,
  dictationPageUrl,
  fetchDictations,
  openDictationPage,
} from '../../elements/dictation/tool-page/openDictationPage'
import { injectable, type ServiceId } from '../../kernel/di/container'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { baseNameOf, fetchSharedFile } from './fetchSharedFile'

export const IEditDictation: ServiceId<V2EditDictationAdapter> = Symbol('IEditDictation')

type Settings = DictationContent['settingInfo']

const fetchReading: FetchReading = (address) => fetchSharedFile(baseNameOf(address), address, '.mp3')

/** Dictations, whose words the user picks on a page of the web. */
@injectable()
export class V2EditDictationAdapter {
  open() {
    openDictationPage({ feedBack: dictationFeedback, fetchReading, onPick: insertDictationCards })
  }

  /** Nothing when the user cancels the download of the readings. */
  async add(dictations: DictationPageData[]) {
    const picked = await fetchDictations(dictations, fetchReading)
    if (picked && picked !== 'failed') await insertDictationCards(picked)
  }

  /** The names under which coursewares share the readings of a word. */
  getBusinessKeys({ americanVideoFemale, americanVideoMale }: PageWord) {
    return {
      americanVideoFemaleKey: baseNameOf(americanVideoFemale),
      americanVideoMaleKey: baseNameOf(americanVideoMale),
    }
  }

  /** Hosts record the step themselves. */
  changeDictationSettingInfo<Key extends keyof Settings>({
    key,
    property,
    elemId,
  }: {
    key: Key
    property: Settings[Key]
    elemId: string
  }) {
    const { data } = serviceAccessor.modelService.getModelSync<DictationCardModel>(elemId)!
    data.set('settingInfo', { ...data.getIn('settingInfo'), [key]: property })
  }

  getVelloraxUrl() {
    return { velloraxUrl: dictationPageUrl() }
  }
}
