/*
 * Fills the host's container with a loading view, either the host's own markup or a white cover
 * with an image and a translated line.
 */
import { sdkAssets } from '../assets/sdkAssets'
import type { SdkConfig } from '../kernel/config/SdkConfig'
import { translate } from '../kernel/i18n/translate'
import { showMarkup } from './containerView'

/**
 * A function, so that text and image address are read when the mask is shown and not when the
 * module loads.
 */
const defaultMask = () => `
  <div class="orvu__loading-mask" style="position: absolute; top: 0; left: 0; display: flex; flex-direction: column;
    align-items: center; justify-content: center; width: 100%; height: 100%; background: #fff">
    <img src="${sdkAssets.orvu_images_common_loading}" alt="" width="300" height="100">
    <p style="margin: 0 0 80px; color: #666666; font-size: 16px">${translate('orvu:courseware_loading')}....</p>
  </div>`

/** Covers the container while a courseware opens, if the host wants that. */
export function showLoadingMask({ container, showLoading, options }: SdkConfig) {
  if (showLoading) showMarkup(container, options?.loading?.formatter ?? defaultMask())
}
