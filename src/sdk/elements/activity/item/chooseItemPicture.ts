/*
 * Opens the browser's file dialog through an input that isn't added to the page, turns the chosen
 * file into a single image brush and sets that brush on each of the items.
 */
import { recordStep } from '../../../editing/history/recordStep'
import { uriAdapter } from '../../../model/uriAdapter'
import { imageBrushCreator } from '../../../save-info/values/brushCreators'
import type { ActivityItemModel } from './ActivityItemModel'

/** Gives the items a picture of the user's as their background. */
export function chooseItemPicture(items: readonly ActivityItemModel[]) {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = 'image/*'
  input.onchange = () => {
    const file = input.files?.[0]
    if (file) void setItemPicture(items, file)
  }
  input.click()
}

export async function setItemPicture(items: readonly ActivityItemModel[], file: File) {
  const background = imageBrushCreator(await uriAdapter.createUriByFile(file))
  // The uri is awaited before the step begins, so the callback itself never waits and the changes
  // to all items fall into one call.
  recordStep(() => {
    for (const { data, ctrlElement } of items) {
      data.set('background', background)
      ctrlElement.panelChangeElementsBackgroundCb()
    }
  })
}
