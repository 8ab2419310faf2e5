import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { SLIDE_HEIGHT, SLIDE_WIDTH } from '../../kernel/constants/slideSize'
import { uuid } from '../../kernel/utils/uuid'
import { ElementSaveInfoCreator } from '../../save-info/elements/ElementSaveInfoParser'

/** How the platform describes an activity. */
interface ActivityDescription extends SaveRecord {
  /** Of the activity, not of the element. */
  id?: string
  key?: string
  name?: string
  projectName?: string
  themeName?: string
  version?: number | string
  editUrl?: string
  changeThemeUrl?: string
}

/** An element that covers the whole slide. */
export async function onlineActivityCreator(activity: ActivityDescription): Promise<SaveRecord> {
  const { key, name, projectName, themeName, id, version, editUrl, changeThemeUrl } = activity
  return {
    ...ElementSaveInfoCreator(activity),
    id: uuid(),
    width: SLIDE_WIDTH,
    height: SLIDE_HEIGHT,
    key,
    activityName: name,
    keyName: projectName,
    name: themeName,
    activityId: id,
    activityVersion: version || 1,
    editUrl,
    changeThemeUrl,
    _isSpecialElement: true,
    _type: 'OnlineActivity',
  }
}
