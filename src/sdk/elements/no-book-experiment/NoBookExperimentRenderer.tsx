import { message } from 'antd'
import { useService } from '../../kernel/di/useService'
import { II18ner } from '../../kernel/ids/II18ner'
import { WebCard } from '../web-card/WebCard'
import type { NoBookExperimentModel } from './NoBookExperimentModel'
import { hasWebGl2 } from './webGl2'

const TOO_OLD = '平台版本过低，暂不支持查看仿真实验'

/** Experiments are drawn with WebGL 2. */
function assertWebGl2() {
  if (hasWebGl2()) return
  message.config({ top: 110, duration: 3, maxCount: 2 })
  void message.info(TOO_OLD)
  throw new Error(TOO_OLD)
}

export function NoBookExperimentRenderer({ model }: { model: NoBookExperimentModel }) {
  const i18n = useService(II18ner)
  const { title, editUrl, thumb } = model.data.getSome(['title', 'editUrl', 'thumb'])
  return (
    <WebCard
      model={model}
      id="orvu_experiment_id"
      title={title}
      description={i18n.formatMessage('noBookExperiment:open_experiment')}
      editUrl={editUrl}
      thumb={thumb}
      iconUrl="orvu_images_third-tool_ic_iframe_experiment"
      beforeClickFooter={assertWebGl2}
    />
  )
}
