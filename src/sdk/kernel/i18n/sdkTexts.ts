const mask = (tooltipDesc: string) => ({ translation: { common: { components: { mask: { tooltipDesc } } } } })

/** Texts that belong to no component. */
export const sdkTexts = {
  en: mask('Rub the mask away with the eraser while teaching'),
  'zh-CN': mask('授课时可用橡皮擦开蒙层'),
}
