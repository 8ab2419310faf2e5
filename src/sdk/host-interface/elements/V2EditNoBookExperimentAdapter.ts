/*
 * Puts simulated experiments on the slide. A record arrives from the page that `open` shows or
 * from the host through `add`, and `cardFields` turns both into the fields of a card. The page and
 * the address given to hosts share one `path`, so that they can't drift apart.
 */
import { defaults } from 'lodash-es'
import { noBookExperimentCreator } from '../../elements/no-book-experiment/noBookExperimentCreator'
import { limitPage } from '../../elements/no-book-experiment/noBookExperimentStageTool'
import { hasWebGl2 } from '../../elements/no-book-experiment/webGl2'
import { openCardTool } from '../../elements/web-card/openCardTool'
import type { Rect } from '../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { injectable, orvuDepsContainer, type ServiceId } from '../../kernel/di/container'
import { II18ner } from '../../kernel/ids/II18ner'
import { toolPageUrl } from '../../ui/tool-window/toolPageUrl'
import { addElement } from './addElement'

export const IEditNoBookExperiment: ServiceId<V2EditNoBookExperimentAdapter> = Symbol('IEditNoBookExperiment')

const path = '/embedpc3/simulation?preview=1'
/**
 * Fills what the given place lacks: `{ x: 10 }` becomes x 10, y 0, width 200, height 206.78. The
 * record's own fields are spread last and win over both.
 */
const usualPlace: Rect = { x: 0, y: 0, width: 200, height: 206.78 }

/** The page may give a place and a size of its own. */
const cardFields = ({ thumbnail, previewUrl, ...experiment }: SaveRecord, place?: Partial<Rect>) => ({
  ...defaults({}, place, usualPlace),
  thumb: thumbnail,
  displayUrl: previewUrl,
  ...experiment,
})

/** Simulated experiments, which the user finds on a page of the web. */
@injectable()
export class V2EditNoBookExperimentAdapter {
  open(place?: Partial<Rect>) {
    openCardTool({
      title: orvuDepsContainer.get(II18ner).formatMessage('noBookExperiment:title'),
      iconUrl: 'orvu_images_third-tool_ic_iframe_experiment',
      wrapperId: 'orvu_experiment_id',
      path,
      messageName: 'InsertExperiment',
      // Only makes the card. Unlike `add`, this way doesn't go through `addElement`, so the rest
      // is up to `openCardTool`.
      createCard: (experiment) => noBookExperimentCreator(cardFields(experiment, place)),
      onPageLoad: limitPage,
    })
  }

  add(experiment: SaveRecord, place?: Partial<Rect>) {
    return addElement('NoBookExperiment', cardFields(experiment, place))
  }

  isSupportWebgl2(): boolean {
    return hasWebGl2()
  }

  getVelloraxUrl() {
    return { velloraxUrl: toolPageUrl(path) }
  }
}
