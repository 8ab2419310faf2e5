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
import { ConfigService } from '../kernel/config/ConfigService'
import { DbManager } from '../kernel/container/DbManager'
import type { ServiceId } from '../kernel/di/container'
import { DOMEventListener } from '../kernel/dom-events/DOMEventListener'
import { I18ner } from '../kernel/i18n/I18ner'
import { IAlignService } from '../kernel/ids/IAlignService'
import { IAnimationService } from '../kernel/ids/IAnimationService'
import { IArrangementService } from '../kernel/ids/IArrangementService'
import { IBlobManager } from '../kernel/ids/IBlobManager'
import { IClipboardProvider } from '../kernel/ids/IClipboardProvider'
import { ICommandService } from '../kernel/ids/ICommandService'
import { IComponentService } from '../kernel/ids/IComponentService'
import { IConfigService } from '../kernel/ids/IConfigService'
import { IContextMenuService } from '../kernel/ids/IContextMenuService'
import { ICoursewareComponentService } from '../kernel/ids/ICoursewareComponentService'
import { ICoursewareService } from '../kernel/ids/ICoursewareService'
import { ICrossSlideElementService } from '../kernel/ids/ICrossSlideElementService'
import { IDataAction } from '../kernel/ids/IDataAction'
import { IDbManager } from '../kernel/ids/IDbManager'
import { IDebugToolService } from '../kernel/ids/IDebugToolService'
import { IDOMEventListener } from '../kernel/ids/IDOMEventListener'
import { IDrawLayerService } from '../kernel/ids/IDrawLayerService'
import { IEditPictureService } from '../kernel/ids/IEditPictureService'
import { IElementService } from '../kernel/ids/IElementService'
import { IEventService } from '../kernel/ids/IEventService'
import { IGroupService } from '../kernel/ids/IGroupService'
import { IHistoryService } from '../kernel/ids/IHistoryService'
import { IHyperlinkService } from '../kernel/ids/IHyperlinkService'
import { II18ner } from '../kernel/ids/II18ner'
import { IInitDataProvider } from '../kernel/ids/IInitDataProvider'
import { IInitDataService } from '../kernel/ids/IInitDataService'
import { IIntegrationService } from '../kernel/ids/IIntegrationService'
import { ILogService } from '../kernel/ids/ILogService'
import { IMaskService } from '../kernel/ids/IMaskService'
import { IModelIdService } from '../kernel/ids/IModelIdService'
import { IModelService } from '../kernel/ids/IModelService'
import { IPluginLoader } from '../kernel/ids/IPluginLoader'
import { IPropertyPanelProvider } from '../kernel/ids/IPropertyPanelProvider'
import { IPublicResourceService } from '../kernel/ids/IPublicResourceService'
import { IRefContainer } from '../kernel/ids/IRefContainer'
import { IReferenceManager } from '../kernel/ids/IReferenceManager'
import { ISelectionService } from '../kernel/ids/ISelectionService'
import { ISketchpadService } from '../kernel/ids/ISketchpadService'
import { ISlideService } from '../kernel/ids/ISlideService'
import { ISaveInfoService } from '../kernel/ids/ISaveInfoService'
import { IScreenshotService } from '../kernel/ids/IScreenshotService'
import { IStageEventService } from '../kernel/ids/IStageEventService'
import { IStageService } from '../kernel/ids/IStageService'
import { IStageToolService } from '../kernel/ids/IStageToolService'
import { IStorageService } from '../kernel/ids/IStorageService'
import { IThumbnailsService } from '../kernel/ids/IThumbnailsService'
import { ITranscodeService } from '../kernel/ids/ITranscodeService'
import { ITransformService } from '../kernel/ids/ITransformService'
import { IWidgetService } from '../kernel/ids/IWidgetService'
import { InitDataProvider } from '../core/init-data/InitDataProvider'
import { LogService } from '../kernel/log/LogService'
import { PluginLoader } from '../core/plugin/PluginLoader'
import { ComponentService } from '../core/registry/ComponentService'
import { EventService } from '../core/registry/EventService'
import { InitDataService } from '../core/registry/InitDataService'
import { IntegrationService } from '../core/registry/IntegrationService'
import { ModelIdService } from '../core/registry/ModelIdService'
import { ModelService } from '../core/registry/ModelService'
import { RefContainer } from '../core/registry/RefContainer'

// oxlint-disable-next-line typescript/no-explicit-any
type ServiceClass<T> = new (...collaborators: any[]) => T

/** Lets the compiler check that the class does what the id promises. */
function row<T>(id: ServiceId<T>, service: ServiceClass<T>) {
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
