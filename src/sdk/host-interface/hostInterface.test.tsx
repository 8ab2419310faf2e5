/*
 * Checks event subscriptions and path lookup on a test kernel with doubles, without starting a
 * player. The interface's module has to be loaded into the container before a root can be
 * requested. Selections are then made through the selection service, and the spy shows which of
 * them reach the host.
 */
import { expect, test, vi } from 'vitest'
import { orvuDepsContainer } from '../kernel/di/container'
import { ISelectionService } from '../kernel/ids/ISelectionService'
import { missingServices } from '../testing/missingServices'
import { testKernel } from '../testing/testKernel'
import { IOrvuV2SDK, withPaths } from './OrvuV2SdkAdapter'
import { v2SdkContainerModule } from './v2SdkContainerModule'

test('a host hears by the old names until it unsubscribes from its own root', () => {
  const { addElement, get } = testKernel({ doubles: missingServices })
  orvuDepsContainer.load(v2SdkContainerModule)
  // Two requests give two separate roots, each with its own subscriptions.
  const [root, other] = [get(IOrvuV2SDK), get(IOrvuV2SDK)]
  const selected = vi.fn()
  root.on('stage.setActElements', selected)
  // Plain objects inherit a member of this name, so it must not be taken for an event. Otherwise
  // the spy would be called more often than expected.
  root.on('constructor', selected)
  const { id } = addElement()
  get(ISelectionService).setSelectedElementIds([id])
  expect(selected).toHaveBeenCalledExactlyOnceWith([id])

  // Unsubscribing on the other root changes nothing here, so clearing the selection brings the
  // second call. After root's own off, the count stays at two.
  other.off('stage.setActElements', selected)
  get(ISelectionService).setSelectedElementIds([])
  expect(selected).toHaveBeenCalledTimes(2)
  root.off('stage.setActElements', selected)
  get(ISelectionService).setSelectedElementIds([id])
  expect(selected).toHaveBeenCalledTimes(2)
})

test('members are found by their path', () => {
  const topic = {}
  const root: Record<string, unknown> = withPaths({ editor: { element: { Topic: topic } } })
  // The second path breaks off at 'nothing' and gives undefined instead of throwing.
  expect([root['editor.element.Topic'], root['editor.nothing.add']]).toEqual([topic, undefined])
})
