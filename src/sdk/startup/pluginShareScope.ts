import React from 'react'
import ReactDOM from 'react-dom'
import type { OfferedModule } from '../core/plugin/shareScopes'
import { PropertyPanelAdapter } from '../core/registry/PropertyPanelAdapter'
import { orvuDepsContainer } from '../kernel/di/container'
import { ICoursewareService } from '../kernel/ids/ICoursewareService'
import { IPropertyPanelProvider } from '../kernel/ids/IPropertyPanelProvider'
import { getBlobFromUrl } from '../kernel/utils/fetchBlob'
import { CtrlElement } from '../model/CtrlElement'
import { ElementData } from '../model/ElementData'
import { ElementModel } from '../model/ElementModel'
import { EFieldType, fieldType } from '../model/fieldType'
import { uriAdapter } from '../model/uriAdapter'
import * as saveInfo from '../save-info'

function initOrvuEdit() {
  return { isLocalChanged: () => orvuDepsContainer.get(ICoursewareService).isLocalChanged() }
}

/** Remote components ask for this version of React by name; what they get is the page's own. */
const REACT_VERSION = '17.0.2'

/** What remote components may use of the SDK. */
export const pluginShareScope: OfferedModule[] = [
  { key: 'react', version: REACT_VERSION, module: React },
  { key: 'react-dom', version: REACT_VERSION, module: ReactDOM },
  { key: '@orvu3/orvu-saveInfo', version: '0.2.0', module: saveInfo },
  {
    key: '@orvu3/orvu',
    version: '0.2.0',
    module: {
      CtrlElement,
      ElementModel,
      ElementData,
      EFieldType,
      fieldType,
      PropertyPanelAdapter,
      IPropertyPanelProvider,
      uriAdapter,
      getBlobFromUrl,
      initOrvuEdit,
    },
  },
]
