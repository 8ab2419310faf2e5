import { ContainerModule } from '../kernel/di/container'
import { IOrvuV2SDK, OrvuV2SdkAdapter, withPaths } from './OrvuV2SdkAdapter'
import { IAnimation, V2AnimationAdapter } from './V2AnimationAdapter'
import { IEditElement, V2EditElementAdapter } from './V2EditElementAdapter'
import { IEditElementCommon, V2EditElementCommonAdapter } from './V2EditElementCommonAdapter'
import { IEditElementPicture, V2EditElementPictureAdapter } from './V2EditElementPictureAdapter'
import { IEditGroup, V2EditGroupAdapter } from './V2EditGroupAdapter'
import { IEditMenu, V2EditMenuAdapter } from './V2EditMenuAdapter'
import { IOrvuV2Editor, V2EditorAdapter } from './V2EditorAdapter'
import { IEditSlide, V2EditSlideAdapter } from './V2EditSlideAdapter'
import { IEditStage, V2EditStageAdapter } from './V2EditStageAdapter'
import { IEditThumbnailAdaptor, V2EditThumbnailAdapter } from './V2EditThumbnailAdapter'
import { IElementCommon, IPlayElement, V2ElementCommonAdapter, V2PlayElementAdapter } from './V2ElementCommonAdapter'
import { IPlaySlide, V2PlaySlideAdapter } from './V2PlaySlideAdapter'
import { IStage, V2StageAdapter } from './V2StageAdapter'

/** The older interface. Each host that asks for it gets a root of its own, with members of its own. */
export const v2SdkContainerModule = new ContainerModule(({ bind }) => {
  bind(IOrvuV2SDK)
    .to(OrvuV2SdkAdapter)
    .onActivation((_context, root) => withPaths(root))

  bind(IOrvuV2Editor).to(V2EditorAdapter)
  bind(IEditStage).to(V2EditStageAdapter)
  bind(IEditThumbnailAdaptor).to(V2EditThumbnailAdapter)
  bind(IEditSlide).to(V2EditSlideAdapter)
  bind(IEditElement).to(V2EditElementAdapter)

  bind(IEditElementCommon).to(V2EditElementCommonAdapter)
  bind(IEditElementPicture).to(V2EditElementPictureAdapter)
  bind(IEditMenu).to(V2EditMenuAdapter)
  bind(IEditGroup).to(V2EditGroupAdapter)

  bind(IStage).to(V2StageAdapter)
  bind(IPlaySlide).to(V2PlaySlideAdapter)
  bind(IAnimation).to(V2AnimationAdapter)
  bind(IPlayElement).to(V2PlayElementAdapter)
  bind(IElementCommon).to(V2ElementCommonAdapter)
})
