import { PictureElementBehavior } from '../elements/picture/PictureElementBehavior'
import { ShapeElementBehavior } from '../elements/shape/editing/ShapeElementBehavior'
import { orvuDepsContainer } from '../kernel/di/container'
import { IArrangementService } from '../kernel/ids/IArrangementService'
import { ICommandService } from '../kernel/ids/ICommandService'
import { ChooseNodeMediaCommand } from './toolbar/chooseMedia'

/** What element types expect their host to bring along. */
export function prepareHost() {
  const arrangement = orvuDepsContainer.get(IArrangementService)
  arrangement.registerElementsBehavior('Shape', new ShapeElementBehavior())
  arrangement.registerElementsBehavior('Picture', PictureElementBehavior)
  const registration = { commandName: 'insertMediaForMindMap', command: ChooseNodeMediaCommand }
  orvuDepsContainer.get(ICommandService).registerCommand(registration)
}
