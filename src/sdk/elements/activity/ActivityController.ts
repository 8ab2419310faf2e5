import { Emitter } from '../../kernel/base/Emitter'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { CtrlElement } from '../../model/CtrlElement'
import { textEditorManager } from '../../text-layer/textEditorManager'
import { activityEvents } from './activityEvents'
import type { ActivityData } from './ActivityModel'
import { createActivityTitleRichText } from './activityText'
import { activityTitleTextOptions, type ActivityType } from './kinds/activityKinds'

/** Seconds for each question that there are to choose from. */
const intervalOptions: Partial<Record<ActivityType, string[]>> = {
  Judge: ['3', '5', '7', '10', '15'],
  Choice: ['5', '10', '15', '20', '30'],
}

interface ConfigChange {
  /** For each question, ms. */
  interval?: number
  /** The title of a group competition. */
  interactiveTheme?: string
  /** The title of the other kinds. */
  theme?: string
}

export class ActivityController extends CtrlElement<ActivityData> {
  private readonly reset = new Emitter()
  /** The activity has new data: the game that is played with it starts again. */
  onReset = this.reset.event

  constructor(init: { slideId: string; data: ActivityData }) {
    super(init)
    this.initIntervalOption()
  }

  private get kind(): ActivityType | undefined {
    return this.data.getIn('activitySetting')?.key
  }

  initIntervalOption() {
    const options = this.kind && intervalOptions[this.kind]
    if (options) this.data.set('intervalOption', options)
  }

  getEditableProperty() {
    return {
      ...super.getEditableProperty(),
      ...this.data.getSome(['key', 'isPlayAudio', 'activitySetting', 'config', 'intervalOption']),
    }
  }

  /** Shows what a host has changed. The host writes the configuration itself. */
  updateConfig({ interval, interactiveTheme, theme }: ConfigChange) {
    const title = interactiveTheme || theme
    if (title) this.updateText(title)
    if (interval) activityEvents.activityConfigChange.fire()
  }

  /** Shows a title without storing it. */
  updateText(text: string) {
    const options = activityTitleTextOptions[this.kind === 'GroupCompetition' ? 1 : 0]
    const { width, padding } = options
    const richText = createActivityTitleRichText(text, options)
    textEditorManager.updateTextProperty(this.data.getId(), { richText, width, padding })
  }

  /** The title follows the configuration by itself. */
  afterUndoRedo() {
    activityEvents.activityConfigChange.fire()
  }

  updateInitData(record: SaveRecord) {
    super.updateInitData(record)
    this.reset.fire()
  }
}
