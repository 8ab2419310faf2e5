/*
 * Pairs service ids with the classes that implement them, as a plain list of tuples; building it
 * constructs no service. Each id is imported as a value, the symbol, while the interface of the
 * same name gives `row` the type to check the class against. Classes such as `LogService` import
 * ids rather than each other's modules; one that imported this table would close an import cycle,
 * since the table imports that class. A class need not share its id's name: `IWidgetService` is
 * served by `PlayWidgetService` and `IMaskService` by `PlayMaskService`, so look a service up here
 * by its id.
 */
import { AnimationService } from '../animation/service/AnimationService'
import { AlignService } from '../editing/align/AlignService'
import { ArrangementService } from '../editing/arrangement/ArrangementService'
import { ClipboardProvider } from '../editing/clipboard/ClipboardProvider'
import { CommandService } from '../editing/command/CommandService'
import { ContextMenuService } from '../editing/context-menu/ContextMenuService'
import { CrossSlideElementService } from '../editing/cross-slide/CrossSlideElementService'
import { DrawLayerService } from '../editing/draw-layer/DrawLayerService'
import { ElementService } from '../editing/element/ElementService'
import { GroupService } from '../editing/group/GroupService'
import { DataAction } from '../editing/history/DataAction'
import { HistoryService } from '../editing/history/HistoryService'
import { HyperlinkService } from '../editing/hyperlink/HyperlinkService'
import { PropertyPanelProvider } from '../editing/property-panel/PropertyPanelProvider'
import { SelectionService } from '../editing/selection/SelectionService'
import { SlideService } from '../editing/slide/SlideService'
import { StageEventService } from '../editing/stage-events/StageEventService'
import { StageService } from '../editing/stage/StageService'
import { TransformService } from '../editing/transform/TransformService'
import { CoursewareComponentService } from '../courseware/components/CoursewareComponentService'
import { CoursewareService } from '../courseware/CoursewareService'
import { PublicResourceService } from '../courseware/resources/PublicResourceService'
import { ScreenshotService } from '../courseware/thumbnails/ScreenshotService'
import { ThumbnailsService } from '../courseware/thumbnails/ThumbnailsService'
import { DebugToolService } from '../debug/DebugToolService'
import { TranscodeService } from '../elements/media/TranscodeService'
import { EditPictureService } from '../elements/picture/display-mode/EditPictureService'
import { SketchpadService } from '../elements/sketchpad/SketchpadService'
import { PlayMaskService } from '../play/masks/PlayMaskService'
import { StageToolService } from '../play/stage-tool/StageToolService'
import { PlayWidgetService } from '../play/widgets/PlayWidgetService'
import { SaveInfoService } from '../save-info/SaveInfoService'
import { BlobManager } from '../package/resources/BlobManager'
import { ReferenceManager } from '../package/resources/ReferenceManager'
import { StorageService } from '../package/storage/StorageService'
import { ConfigService } from './config/ConfigService'
import { DbManager } from './container/DbManager'
import type { ServiceId } from './di/container'
import { DOMEventListener } from './dom-events/DOMEventListener'
import { I18ner } from './i18n/I18ner'
import { IAlignService } from './ids/IAlignService'
import { IAnimationService } from './ids/IAnimationService'
import { IArrangementService } from './ids/IArrangementService'
import { IBlobManager } from './ids/IBlobManager'
import { IClipboardProvider } from './ids/IClipboardProvider'
import { ICommandService } from './ids/ICommandService'
import { IComponentService } from './ids/IComponentService'
import { IConfigService } from './ids/IConfigService'
import { IContextMenuService } from './ids/IContextMenuService'
import { ICoursewareComponentService } from './ids/ICoursewareComponentService'
import { ICoursewareService } from './ids/ICoursewareService'
import { ICrossSlideElementService } from './ids/ICrossSlideElementService'
import { IDataAction } from './ids/IDataAction'
import { IDbManager } from './ids/IDbManager'
import { IDebugToolService } from './ids/IDebugToolService'
import { IDOMEventListener } from './ids/IDOMEventListener'
import { IDrawLayerService } from './ids/IDrawLayerService'
import { IEditPictureService } from './ids/IEditPictureService'
import { IElementService } from './ids/IElementService'
import { IEventService } from './ids/IEventService'
import { IGroupService } from './ids/IGroupService'
import { IHistoryService } from './ids/IHistoryService'
import { IHyperlinkService } from './ids/IHyperlinkService'
import { II18ner } from './ids/II18ner'
import { IInitDataProvider } from './ids/IInitDataProvider'
import { IInitDataService } from './ids/IInitDataService'
import { IIntegrationService } from './ids/IIntegrationService'
import { ILogService } from './ids/ILogService'
import { IMaskService } from './ids/IMaskService'
import { IModelIdService } from './ids/IModelIdService'
import { IModelService } from './ids/IModelService'
import { IPluginLoader } from './ids/IPluginLoader'
import { IPropertyPanelProvider } from './ids/IPropertyPanelProvider'
import { IPublicResourceService } from './ids/IPublicResourceService'
import { IRefContainer } from './ids/IRefContainer'
import { IReferenceManager } from './ids/IReferenceManager'
import { ISelectionService } from './ids/ISelectionService'
import { ISketchpadService } from './ids/ISketchpadService'
import { ISlideService } from './ids/ISlideService'
import { ISaveInfoService } from './ids/ISaveInfoService'
import { IScreenshotService } from './ids/IScreenshotService'
import { IStageEventService } from './ids/IStageEventService'
import { IStageService } from './ids/IStageService'
import { IStageToolService } from './ids/IStageToolService'
import { IStorageService } from './ids/IStorageService'
import { IThumbnailsService } from './ids/IThumbnailsService'
import { ITranscodeService } from './ids/ITranscodeService'
import { ITransformService } from './ids/ITransformService'
import { IWidgetService } from './ids/IWidgetService'
import { InitDataProvider } from './init-data/InitDataProvider'
import { LogService } from './log/LogService'
import { PluginLoader } from './plugin/PluginLoader'
import { ComponentService } from './registry/ComponentService'
import { EventService } from './registry/EventService'
import { InitDataService } from './registry/InitDataService'
import { IntegrationService } from './registry/IntegrationService'
import { ModelIdService } from './registry/ModelIdService'
import { ModelService } from './registry/ModelService'
import { RefContainer } from './registry/RefContainer'

// oxlint-disable-next-line typescript/no-explicit-any
type ServiceClass<T> = new (...collaborators: any[]) => T

/** Lets the compiler check that the class does what the id promises. */
function row<T>(id: ServiceId<T>, service: ServiceClass<T>) {
  // `as const` keeps the pair a tuple, with the id first and the class second. Without it the
  // result would be an array whose items could be either, and code that destructures `[id]` would
  // lose the type. The check is made at compile time and covers instances only: `ServiceClass`
  // takes any constructor parameters, so `LogService` with its logger and level fits as well as a
  // class without parameters. At run time the two values pass through unchanged.
  return [id, service] as const
}

/**
 * Every service of the SDK and the class behind it. Only `bindKernelServices` may import this file: it reaches all
 * classes.
 */
export const kernelBindings = [
  row(ILogService, LogService),
  row(IComponentService, ComponentService),
  row(IInitDataService, InitDataService),
  row(IModelService, ModelService),
  row(IModelIdService, ModelIdService),
  row(II18ner, I18ner),
  row(IDOMEventListener, DOMEventListener),
  row(IEventService, EventService),
  row(IStageService, StageService),
  row(ISlideService, SlideService),
  row(IRefContainer, RefContainer),
  row(IConfigService, ConfigService),
  row(IHistoryService, HistoryService),
  row(IDataAction, DataAction),
  row(IGroupService, GroupService),
  row(ICommandService, CommandService),
  row(IClipboardProvider, ClipboardProvider),
  row(IHyperlinkService, HyperlinkService),
  row(IElementService, ElementService),
  row(IArrangementService, ArrangementService),
  row(IIntegrationService, IntegrationService),
  row(IPluginLoader, PluginLoader),
  row(IDbManager, DbManager),
  row(IInitDataProvider, InitDataProvider),
  row(IStageEventService, StageEventService),
  row(IContextMenuService, ContextMenuService),
  row(ICrossSlideElementService, CrossSlideElementService),
  row(ISelectionService, SelectionService),
  row(ITransformService, TransformService),
  row(IAlignService, AlignService),
  row(IDrawLayerService, DrawLayerService),
  row(IPropertyPanelProvider, PropertyPanelProvider),
  row(ISaveInfoService, SaveInfoService),
  row(IBlobManager, BlobManager),
  row(IReferenceManager, ReferenceManager),
  row(IStorageService, StorageService),
  row(ICoursewareService, CoursewareService),
  row(ICoursewareComponentService, CoursewareComponentService),
  row(IPublicResourceService, PublicResourceService),
  row(ITranscodeService, TranscodeService),
  row(IThumbnailsService, ThumbnailsService),
  row(IScreenshotService, ScreenshotService),
  row(IStageToolService, StageToolService),
  row(ISketchpadService, SketchpadService),
  row(IEditPictureService, EditPictureService),
  row(IWidgetService, PlayWidgetService),
  row(IMaskService, PlayMaskService),
  row(IAnimationService, AnimationService),
  row(IDebugToolService, DebugToolService),
]
