import type { SyntheticEvent } from 'react'
import { FontIcon } from '../../icons/FontIcon'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { orvuDepsContainer } from '../../kernel/di/container'
import { II18ner } from '../../kernel/ids/II18ner'
import type { StageToolSlotItem } from '../../kernel/ids/IStageToolService'
import { openCardTool } from '../web-card/openCardTool'
import { noBookExperimentCreator } from './noBookExperimentCreator'
import { NEW_CARD_SIDE } from './NoBookExperimentModel'
import { hasWebGl2 } from './webGl2'

const title = () => orvuDepsContainer.get(II18ner).formatMessage('noBookExperiment:title')

/** The page may give a place and a size of its own. */
const createCard = ({ thumbnail, ...experiment }: SaveRecord) =>
  noBookExperimentCreator({
    x: 540,
    y: 256.61,
    width: NEW_CARD_SIDE,
    height: NEW_CARD_SIDE,
    thumb: thumbnail,
    ...experiment,
  })

/** Without WebGL 2 the page must not show its experiments. */
export function limitPage({ currentTarget: { src, contentWindow } }: SyntheticEvent<HTMLIFrameElement>) {
  if (!hasWebGl2()) contentWindow?.postMessage({ disablePreview: true }, new URL(src).origin)
}

export const noBookExperimentStageTool: StageToolSlotItem = {
  id: 'NoBookExperiment',
  title,
  icon: <FontIcon name="tool-no-book-experiment-32" />,
  isNeedToAuth: true,
  get show() {
    return hasWebGl2()
  },
  onClick: (context) =>
    openCardTool(
      {
        title: title(),
        iconUrl: 'orvu_images_third-tool_ic_iframe_experiment',
        wrapperId: 'orvu_noBookExperiment_modal',
        path: '/embedpc3/simulation?type=1',
        event: 'Display_Element_SubTool_Nobook',
        messageName: 'InsertExperiment',
        createCard,
        onPageLoad: limitPage,
      },
      () => context?.setVisibility(false),
    ),
}
