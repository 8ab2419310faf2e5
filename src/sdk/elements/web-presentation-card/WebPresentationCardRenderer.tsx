/*
 * Draws a web presentation card as a `WebCard` filled from the model's data, or as the default
 * element if its application isn't supported.
 */
import { DefaultElementRenderer } from '../../core/registry/DefaultElement'
import { WebCard } from '../web-card/WebCard'
import type { WebPresentationCardModel } from './WebPresentationCardModel'
import { supportedAppResourceIds } from './webPresentationRecords'

export function WebPresentationCardRenderer({ model }: { model: WebPresentationCardModel }) {
  const appResourceId = model.ctrlElement.getAppResourceId()
  // A card without any application id is still drawn as a web card; only an id that is missing
  // from the list leads to the default element.
  if (appResourceId && !supportedAppResourceIds.includes(appResourceId)) return <DefaultElementRenderer model={model} />

  const { data } = model
  return (
    <WebCard
      model={model}
      id="orvu_web_presentation_card_id"
      title={data.get('title')}
      description={data.get('buttonContent')}
      editUrl={data.get('editingUrl')}
      playUrl={data.get('displayUrl')}
      thumb={data.getIn('thumbnail')?.url}
      iconUrl="orvu_images_third-tool_ic_iframe_experiment"
    />
  )
}
