/*
 * Turns a stored activity into a record and back. The type name found in `Config` picks the parser
 * for the configuration; without one, the stored node travels along in `_unknownConfig` and
 * `deparse` writes it out again.
 */
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../../kernel/ids/ISaveInfoService'
import { boolean2String, getTypeName, string2boolean } from '../../../save-info/conversions'
import { SaveInfoParser } from '../../../save-info/SaveInfoParser'
import {
  deparseUnknownReferences,
  keepUnread,
  parseUnknownReferences,
  type StoredNode,
} from '../../../save-info/unknownFields'
import { ActivitySettingSaveInfoParser } from './activitySettingParsers'

/** An activity whose configuration nobody can read keeps that, and its setting, as they are. */
export class ActivitySaveInfoParser extends SaveInfoParser {
  static saveName = 'Activity'

  static parse(node: StoredNode | undefined, options: ParseOptions = {}): SaveRecord | undefined {
    if (!node) return undefined
    const config = node.Config as StoredNode | undefined
    const kind = getTypeName(config)
    // Without a parse service no parser is found either, so the configuration is kept unread.
    const parser = options.parseService?.saveInfo.get(kind, options)
    const content = parser?.parse
      ? {
          config: parser.parse(config![kind] || {}, options),
          activitySetting: ActivitySettingSaveInfoParser.parse(node.ActivitySetting as StoredNode, options),
        }
      : { config: undefined, _unknownConfig: config }
    parseUnknownReferences(content._unknownConfig, options.parseService)
    const activity = { _type: 'Activity', id: node.Id, key: node.Key, isPlayAudio: string2boolean(node.IsPlayAudio) }
    return keepUnread(node, { ...activity, ...content } as SaveRecord, options.parseService)
  }

  /**
   * `_type` becomes the key again: a config of type JudgeConfig is written as Config: {
   * JudgeConfig: ... }. `super` is needed there, as this method would write the config as an
   * activity. Unknown fields come last and so win over a field of the same name.
   */
  static deparse(activity: SaveRecord, options: ParseOptions = {}): StoredNode {
    const { config, activitySetting, _unknownConfig: unread } = activity
    return {
      Id: activity.id,
      Key: activity.key,
      IsPlayAudio: boolean2String(activity.isPlayAudio),
      ...(unread && { Config: deparseUnknownReferences(unread, options.parseService) }),
      ...(config && {
        Config: { [config._type]: super.deparse(config, options) },
        ActivitySetting: activitySetting && ActivitySettingSaveInfoParser.deparse(activitySetting, options),
      }),
      ...(activity._unknownFields && deparseUnknownReferences(activity._unknownFields, options.parseService)),
    }
  }
}
