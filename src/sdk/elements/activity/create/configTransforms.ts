/*
 * Turns what the activity editor hands over into the configuration that is stored with the
 * activity. activityCreator picks the transform by the key of the data and passes the setting
 * along, which the judge and choice kinds use for the first line of their theme. Kinds whose
 * entries become items of their own write ids back into the editor's data, so the same data has to
 * be used afterwards to make those items.
 */
import { uuid } from '../../../kernel/utils/uuid'
import { createFormulaData } from '../../../save-info/text/formulaCharacters'
import { createFormulaRichText } from '../activityText'
import { ActivityDifficulty, type ActivityType } from '../kinds/activityKinds'
import type {
  ActivityConfig,
  ActivitySetting,
  ChoiceActivityConfig,
  ClassifyConfig,
  FillingItem,
  GapFillingConfig,
  GroupCompetitionConfig,
  GroupCompetitionItem,
  JudgeConfig,
  JudgeItem,
  TextMatchConfig,
  TextMatchItem,
} from '../records/activityRecords'
import type { ActivityEditData, EditEntry, EditMaterial } from './ActivityEditData'

interface ConfigTransform<Config extends ActivityConfig = ActivityConfig> {
  creat(data: ActivityEditData, setting?: ActivitySetting): Config
}

/**
 * An empty id counts as missing. Asking again for the same entry returns the same id, which is
 * what links a configuration to its items.
 */
function idOf(entry: EditEntry): string {
  entry.id ||= uuid()
  return entry.id
}

const classifyConfigTransform: ConfigTransform<ClassifyConfig> = {
  creat: ({ containers = [] }) => ({
    _type: 'ClassifyConfig',
    classifies: containers.map((category) => ({
      _type: 'Classify',
      id: idOf(category),
      name: category.text ?? '',
      items: (category.materials ?? []).map((material) => ({
        _type: 'ClassifyItem',
        id: idOf(material),
        name: material.text ?? '',
      })),
    })),
  }),
}

const fillingItem = (entry: EditEntry): FillingItem => ({
  _type: 'FillingItem',
  name: entry.text ?? '',
  id: idOf(entry),
})

/**
 * Each container becomes a paragraph, and each of its materials either a gap with one item or
 * plain text. Only gaps and invalid items get ids of their own; the stem takes that of the first
 * container, or a new one if there are no containers.
 */
const gapFillingConfigTransform: ConfigTransform<GapFillingConfig> = {
  creat: ({ containers = [], invalidItems = [] }) => ({
    _type: 'GapFillingConfig',
    stem: {
      _type: 'Stem',
      id: idOf(containers[0] ?? {}),
      paragraphs: containers.map(({ materials = [] }) => ({
        _type: 'Paragraph',
        contents: materials.map((material) =>
          material.type === 'FillingItem'
            ? { _type: 'FillingContent', items: [fillingItem(material)] }
            : { _type: 'PlainContent', text: material.text ?? '' },
        ),
      })),
    },
    invalidItems: invalidItems.map(fillingItem),
  }),
}

const textMatchConfigTransform: ConfigTransform<TextMatchConfig> = {
  creat: ({ containers = [], invalidItems = [] }) => {
    // Only the first material of a container is its partner. Without one, matchId stays undefined
    // and matchText is empty.
    const pairs = containers.map((container): TextMatchItem => {
      const [material] = container.materials ?? []
      return {
        _type: 'TextMatchItem',
        id: idOf(container),
        text: container.text,
        matchId: material && idOf(material),
        matchText: material?.text ?? '',
        isInvalid: false,
      }
    })
    // A wrong option has no partner, so its one id serves as both id and matchId, and it has no
    // text on the other side.
    const others = invalidItems.map((material): TextMatchItem => {
      const id = idOf(material)
      return { _type: 'TextMatchItem', id, matchId: id, matchText: material.text ?? '', isInvalid: true }
    })
    return { _type: 'TextMatchConfig', matchItems: [...pairs, ...others] }
  },
}

const groupCompetitionConfigTransform: ConfigTransform<GroupCompetitionConfig> = {
  creat: ({ containers = [], invalidItems = [], config = {} }) => {
    // Whether an option is right depends on the list it comes from, not on its type.
    const optionsOf = (entries: EditEntry[], isCorrect: boolean) =>
      entries.map((entry): GroupCompetitionItem => ({
        _type: 'GroupCompetitionItem',
        id: idOf(entry),
        isCorrect,
        text: entry.text ?? '',
      }))
    // Right options come first, then the wrong ones. The difficulty is stored as the name of the
    // enum's member, not its value; left out, it becomes "Low".
    return {
      _type: 'GroupCompetitionConfig',
      interactiveTheme: config.title ?? '',
      difficulty: ActivityDifficulty[
        config.difficulty ?? ActivityDifficulty.Low
      ] as GroupCompetitionConfig['difficulty'],
      items: [...optionsOf(containers, true), ...optionsOf(invalidItems, false)],
    }
  },
}

/** The name of the setting, and below it what to do. */
const themeOf = (setting: ActivitySetting | undefined, task: string) => `${setting?.name ?? ''}\r\n${task}`

/**
 * Used when the interval is missing or 0.
 */
const defaultIntervalMs = { judge: 7000, choice: 1500 }

const judgeConfigTransform: ConfigTransform<JudgeConfig> = {
  creat: ({ containers = [], config = {} }, setting) => {
    // Counted anew for each activity, and separately by kind of formula: a formula, a chemical
    // equation and another formula are named 公式1, 化学方程式1 and 公式2. The numbers follow the order in
    // which the statements are mapped.
    const formulaCounts = { 公式: 0, 化学方程式: 0 }

    const formulaStatement = ({ mathFormula, chemicalFormula, color }: EditMaterial) => {
      const name = mathFormula ? '公式' : '化学方程式'
      const type = chemicalFormula ? 'ChemicalFormula' : 'MathFormula'
      const mathML = chemicalFormula || mathFormula || ''
      return {
        text: `${name}${++formulaCounts[name]}`,
        contents: [createFormulaData({ type, mathML, width: 100, height: 100, color })],
      }
    }
    // The formula's part is spread last, so its numbered name replaces the text of the material,
    // and the formula itself goes into the contents. A statement without a formula has no
    // contents.
    const statementOf = (material: EditMaterial): JudgeItem => ({
      _type: 'JudgeItem',
      answer: Boolean(material.type),
      text: material.text ?? '',
      ...((material.mathFormula || material.chemicalFormula) && formulaStatement(material)),
    })
    // The groups of statements are joined into one list in their order; a container without
    // materials adds nothing.
    return {
      _type: 'JudgeConfig',
      interval: config.interval || defaultIntervalMs.judge,
      theme: themeOf(setting, '看谁能第一个到达终点'),
      judgeItems: containers.flatMap(({ materials = [] }) => materials).map(statementOf),
    }
  },
}

const choiceConfigTransform: ConfigTransform<ChoiceActivityConfig> = {
  // Questions and options are stored as rich text, so a formula travels inside the text instead of
  // beside it as in the judge kind. No ids are given here.
  creat: ({ containers = [], config = {} }, setting) => ({
    _type: 'ChoiceActivityConfig',
    choiceQuestions: containers.map((question) => ({
      _type: 'ChoiceQuestion',
      optionItems: (question.materials ?? []).map((option) => ({
        _type: 'OptionItem',
        // Editors of activities give it as a text, too.
        answer: Boolean(option.type) && String(option.type) !== 'false',
        option: createFormulaRichText(option),
      })),
      title: createFormulaRichText(question),
    })),
    interval: config.interval || defaultIntervalMs.choice,
    theme: themeOf(setting, '看看谁能获得胜利'),
  }),
}

/** By the kind of the activity. The others have no configuration. */
export const configTransforms: Partial<Record<ActivityType, ConfigTransform>> = {
  Classify: classifyConfigTransform,
  SuperClassify: classifyConfigTransform,
  GapFilling: gapFillingConfigTransform,
  TextMatch: textMatchConfigTransform,
  GroupCompetition: groupCompetitionConfigTransform,
  Judge: judgeConfigTransform,
  Choice: choiceConfigTransform,
}
