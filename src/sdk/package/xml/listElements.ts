/** Elements whose children are items: they may repeat and mix, and their order counts. */
const names = new Set(
  `Extensions Placeholders Elements Slides Children Animations AnimationOrders Contents HanziList PinyinList
  PronounceList Sentences MathExpressionCollection TagSaveInfos Geometries Angles Paints Points TextRuns TextEffects
  TextLines Items Events Paragraphs Relationships FunctionCollection Adjusts Surfaces Effects ControlPoints Classifies
  InvalidItems MatchItems PlayPoints Rows Cells ColumnWidths TranslationPackUpEditors TranslationOriginalEditors
  TranslationExpandEditors Editors AnnotationData MaskData Data Values Materials RowSkins Dash Phrases Synonym Resources
  JudgeItems RunWayResources TopicBoardResources RunResources WinResources LostResources AttackResources
  BeAttackedResources UnitsInfos WordsInfos Lines MapPins Pins Textures Maps Models Wikis Dashes Edges PinyinInfoList
  SummarizeNodes RelationNodes Relationals Marks Formulas BackgroundResources PlayingDefaultResources
  PlayingInterplayResources PlayingPlay1AttackingResources PlayingPlay1AttackedResources PlayingPlay2AttackingResources
  PlayingPlay2AttackedResources PlayedDefaultResources PlayedInterplayResources PlayedPlay1AttackingResources
  PlayedPlay1AttackedResources PlayedPlay2AttackingResources PlayedPlay2AttackedResources Play1Resources Play2Resources
  ChoiceQuestions OptionItems ShapePaths TextMaskSegments ShapeGuideList ShapePathList PathList Brushes`.split(/\s+/),
)

/** Lists only directly inside a certain element. */
const parentOf: Record<string, string> = { ChartData: 'Data', Semantics: 'EnglishWordCard' }

/** The root element has no parent and is never a list. */
export function isListElement(name: string, parent: string | undefined): boolean {
  if (parent === undefined) return false
  return names.has(name) || (Object.hasOwn(parentOf, name) && parentOf[name] === parent)
}
