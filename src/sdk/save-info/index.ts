// What element types that are loaded at run time get as "@orvu3/orvu-saveInfo". Inside the SDK, import the file itself.

// The schema library too, so that their schemas and these are made with the same copy.
export * from 'zod'

export { blackElementTypes } from './blackElementTypes'
export { IBlobManager } from '../kernel/ids/IBlobManager'
export { IReferenceManager } from '../kernel/ids/IReferenceManager'
export { ISaveInfoService, MatchPolicy } from '../kernel/ids/ISaveInfoService'
export { FileType } from '../kernel/ids/IStorageService'
export { uuid } from '../kernel/utils/uuid'
export { backgroundCreator, colorBrushCreator, LinearGradientBrushCreator } from '../model/brushes'

export { ExtensionsSaveInfoParser } from './ExtensionsSaveInfoParser'
export { SaveInfoParser } from './SaveInfoParser'
export { saveInfos } from './saveInfos'
export { UnknownSaveInfoParser } from './UnknownSaveInfoParser'

export { BoardSaveInfoParser } from './document/BoardSaveInfoParser'
export { DocumentSaveInfoParser } from './document/DocumentSaveInfoParser'
export { ReferenceSaveInfoParser, RelationShipSaveInfoParser } from './document/referenceParsers'
export { SlideNoteSaveInfoParser } from './document/SlideNoteSaveInfoParser'
export { SlideSaveInfoParser } from './document/SlideSaveInfoParser'
export { ThemeSaveInfoParser } from './document/ThemeSaveInfoParser'

export { DropShadowParser, GlowParser, MirrorParser } from './elements/elementEffectParsers'
export { PerspectiveShadowParser, ReflectionParser } from './elements/elementEffectParsers'
export { ElementBehaviorParser, ElementPositionExtensionParser } from './elements/elementPartParsers'
export { EMirrorType, PptElementSaveInfoParser } from './elements/elementPartParsers'
export { ElementSaveInfoCreator, ElementSaveInfoParser } from './elements/ElementSaveInfoParser'
export { ElementsSaveInfoParser, UnknownElementSaveInfoParser } from './elements/ElementsSaveInfoParser'

export { appPrefix, blobPrefix, httpPrefixs, idPrefix } from './links/links'
export { AppUriType, BlobUriType, HttpUriType, IdUriType, ReferenceUriTypes } from './links/links'
export { AppUriParser, BlobUriParser, HttpUriParser, IdUriParser, UriParser } from './links/UriParser'

export * from './text/enums'
export { FontFamilyParser, fontFamilyCreator } from './text/FontFamilyParser'
export {
  createFormulaData,
  ElementRootCharSaveInfoCreator,
  ElementRootCharSaveInfoParser,
} from './text/formulaCharacters'
export { RichTextSaveInfoParser } from './text/RichTextSaveInfoParser'
export * from './text/textEffectParsers'
export { LineSaveInfoParser, TextLineSaveInfoParser } from './text/TextLineSaveInfoParser'
export { AutoNumberSaveInfoParser, TextMarkerSaveInfoParser } from './text/textMarkerParsers'
export { TextRunSaveInfoParser } from './text/TextRunSaveInfoParser'

export { imageBrushCreator } from './values/brushCreators'
export * from './values/brushParsers'
export { DashStyleSaveInfoParser } from './values/DashStyleSaveInfoParser'
export * from './values/enums'
export * from './values/geometryParsers'
export * from './values/numberTexts'
export { TimeSpanParser } from './values/TimeSpanParser'

export * from './conversions'
export * from './fieldSchemas'
export { sortSlideItem, sortSlideSaveInfo } from './slideOrder'
export * from './storedColors'
