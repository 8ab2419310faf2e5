import { activityPageUrl } from '../../../ui/tool-window/activityPageUrl'
import { ActivityType } from './activityKinds'

/**
 * An activity that is played by a page of its own. `uid` and `themeId` lead to the page; the other ids name the places
 * in its data.
 */
export interface ActivityTemplate {
  key: ActivityType
  /** As teachers know it. */
  name: string
  uid: string
  themeId: string
  /** Questions or statements. */
  questionId?: string
  /** Right answers. */
  answerId?: string
  /** Wrong options. */
  disturbId?: string
  /** Seconds for each question. */
  intervalId: string
  titleId: string
  /** Title and difficulty in one. */
  settingId?: string
  /** Names of the players. */
  nameId?: string
  /** Formulas. */
  optionImageId: string
  /** The difficulty as a number. */
  starId?: string
  /** Pictures of the options. */
  bgImageId?: string
  url: string
}

export const activityTemplates: readonly ActivityTemplate[] = [
  {
    key: ActivityType.GROUPCOMPETITION,
    name: '分组竞争',
    uid: 'db83cbb5c96e47959e55974cb18f32b2',
    themeId: 'ffdc39b69dff4ac5af8228955ccabfa1',
    answerId: '0c417e8e-4d88-446c-9e81-c22c564c94ef',
    disturbId: 'f2ef4a6e-de48-4175-86b6-adb55103909b',
    intervalId: '8b16a1db-f517-4e28-9757-c6d83f0a3ee8',
    titleId: 'bd116774-1fae-40bf-90ea-cd69cf51144c',
    settingId: '04afdf65-83df-483e-a220-3f9d5c458132',
    optionImageId: 'b893ee9b-998c-4b3a-b168-eecbf9f38185',
    starId: 'f9be1511-6908-4849-b7ca-1b56717388b1',
    bgImageId: 'd3a8d611-8d58-434e-be5f-8c639bbad911',
    url: '',
  },
  {
    key: ActivityType.JUDGE,
    name: '判断对错',
    uid: '2670c0d0c0e6417ebc64b06c30b3a861',
    themeId: '2f85d16e870d4e9caf856e08b399a5a8',
    questionId: '1ea815f4-0a8d-41eb-a83f-b245dc11b12f',
    intervalId: 'debeaecf-d9eb-4b66-ab8d-436ed073ce2b',
    titleId: '76bc47b7-86a8-4ed4-b10d-606064aa2eaa',
    nameId: 'fb730973-df98-4adc-8b1b-a4922cad0a5a',
    optionImageId: '3764c992-f271-4b37-bdbf-08548a8c929d',
    url: '',
  },
  {
    key: ActivityType.CHOICE,
    name: '趣味选择',
    uid: 'd65844ca6cbd47a49a460c5378cce9aa',
    themeId: 'ca99ba22065847488799493a45f2e8f0',
    questionId: '688d16fc-36c8-4781-b4f4-eff629790713',
    answerId: 'b5478cb4-2fc5-4923-97e7-d7cff2f4d4af',
    intervalId: '713cccac-2cad-4b87-8f19-c2facee863be',
    titleId: '33b8a89b-efdc-4e3f-b6d1-0cb6cfcb4c01',
    optionImageId: '391e62c5-3b61-4b56-b2cf-2c363811e5fd',
    url: '',
  },
]

const templateOf = (kind: unknown) => activityTemplates.find(({ key }) => key === kind)

/** Whether activities of the kind are played by a page of their own. */
export function isTemplateActivity(kind: unknown): boolean {
  return templateOf(kind) !== undefined
}

function getTemplatePreviewUrl({ uid, themeId }: ActivityTemplate): string {
  return activityPageUrl(`/create/preview/${uid}?mode=transfer&channel=orvuv3-old&themeId=${themeId}`)
}

/** With its `url`. Nothing for activities that are played on the slide. */
export function getActivityTemplate(kind: unknown): ActivityTemplate | null {
  const template = templateOf(kind)
  return template ? { ...template, url: getTemplatePreviewUrl(template) } : null
}
