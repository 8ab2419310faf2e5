/*
 * Draws the tool containers on a stage of 600 by 400 and measures where they land, which takes a
 * browser with real layout.
 */
import { flushSync } from 'react-dom'
import { createRoot, type Root } from 'react-dom/client'
import { afterEach, expect, test } from 'vitest'
import {
  PcLayerStyle,
  PcToolSlotStyle,
  PopupContentStyled,
  PopupStyled,
  TeachToolSlotStyle,
} from './StageToolContainers'

const stage = document.createElement('div')
let root: Root
afterEach(() => {
  root.unmount()
  stage.remove()
})

const theme = { layout: { justifyContent: 'space-between' }, slot: { bgColor: 'rgb(1, 2, 3)' } }

function showTools(isShow: boolean) {
  // Fixed in the corner of the window, so client coordinates are stage coordinates as well.
  stage.style.cssText = 'position: fixed; left: 0; top: 0; width: 600px; height: 400px'
  document.body.append(stage)
  root = createRoot(stage)
  // A plain render is only scheduled; flushSync has it in the DOM before the places are measured.
  flushSync(() =>
    root.render(
      <PcLayerStyle theme={theme} width={600}>
        <PcToolSlotStyle theme={theme} id="tool" style={{ width: 40, height: 40 }} />
        <TeachToolSlotStyle isShow={isShow} id="teach">
          <PopupStyled id="anchor" style={{ width: 40, height: 40 }}>
            <PopupContentStyled theme={theme} id="popup" style={{ height: 70 }} />
          </PopupStyled>
        </TeachToolSlotStyle>
      </PcLayerStyle>,
    ),
  )
  return (id: string) => document.getElementById(id)!.getBoundingClientRect()
}

test('tools lie along the bottom of the stage, which gets the pointer between them', () => {
  const placeOf = showTools(true)
  expect(placeOf('tool')).toMatchObject({ left: 10, bottom: 390 })
  expect(placeOf('teach')).toMatchObject({ right: 590, bottom: 390 })
  // The tool covers 10 to 50 across and 350 to 390 down, so this point hits it. The next one lies
  // between the tools, where the layer has to let the pointer through.
  expect(document.elementFromPoint(20, 380)!.id).toBe('tool')
  expect(document.elementFromPoint(300, 380)).toBe(stage)
})

test('a popup ends 10 pixels above its tool and is centred over it', () => {
  const placeOf = showTools(true)
  const [anchor, popup] = [placeOf('anchor'), placeOf('popup')]
  expect([popup.bottom, popup.x + popup.width / 2]).toEqual([anchor.top - 10, anchor.x + anchor.width / 2])
})

test('hidden teaching tools stay mounted out of sight', () => {
  // Far to the right of the 600 pixel stage. Had the tools been unmounted, the lookup would find
  // no element and throw.
  expect(showTools(false)('teach').left).toBeGreaterThan(1000)
})
