/** Which files may become elements. */
export const mediaInsertOptions = {
  ImageExtensionTypes: ['jpeg', 'jpg', 'png', 'gif', 'svg', 'bmp'],
}
