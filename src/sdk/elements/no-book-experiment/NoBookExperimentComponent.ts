import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { text } from '../../save-info/FieldsParser'
import { elementParser } from '../elementParser'
import { noBookExperimentCreator } from './noBookExperimentCreator'
import { noBookExperimentLocale } from './noBookExperimentLocale'
import { NoBookExperimentModel } from './NoBookExperimentModel'
import { NoBookExperimentRenderer } from './NoBookExperimentRenderer'

const NoBookExperimentSaveInfoParser = elementParser('NoBookExperiment', {
  displayUrl: text,
  title: text,
  editUrl: text,
  thumb: text,
})

export const NoBookExperimentComponent: ComponentDescriptor = {
  type: 'NoBookExperiment',
  model: NoBookExperimentModel,
  renderer: NoBookExperimentRenderer,
  pureRenderer: false,
  creator: noBookExperimentCreator,
  locale: noBookExperimentLocale,
  saveInfoParser: [NoBookExperimentSaveInfoParser],
}
