import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { text } from '../../save-info/FieldsParser'
import type { StoredNode } from '../../save-info/unknownFields'
import { elementParser } from '../elementParser'
import { onlineActivityCreator } from './onlineActivityCreator'
import { OnlineActivityModel } from './OnlineActivityModel'
import { OnlineActivityRenderer } from './OnlineActivityRenderer'

/** Offline resources that other programs have stored count as unread, and so go back as they came. */
class OnlineActivitySaveInfoParser extends elementParser('OnlineActivity', {
  keyName: text,
  activityName: text,
  key: text,
  activityId: text,
  activityVersion: text,
  editUrl: text,
  changeThemeUrl: text,
  name: text,
}) {
  static parse(node: StoredNode, options?: ParseOptions) {
    return { ...super.parse(node, options), _isSpecialElement: true }
  }
}

/** Thumbnails show the slide's background only, which is the activity's cover. So there is no pure renderer. */
export const OnlineActivityComponent: ComponentDescriptor = {
  type: 'OnlineActivity',
  model: OnlineActivityModel,
  renderer: OnlineActivityRenderer,
  creator: onlineActivityCreator,
  saveInfoParser: [OnlineActivitySaveInfoParser],
}
