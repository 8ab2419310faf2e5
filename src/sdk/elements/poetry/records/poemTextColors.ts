/** Of a line of the original. */
export const originalTextColor = 'rgb(70, 70, 70)'
export const annotationTextColor = 'rgb(102, 102, 102)'
/** Of the explained words, in brackets before the explanation. */
export const annotationHeadColor = 'rgb(48, 195, 97)'
/** Under the words whose explanation is shown. */
export const shownAnnotationUnderline = 'rgb(48, 195, 97)'
/** Under the words whose explanation is folded away. */
export const hiddenAnnotationUnderline = 'rgb(70, 70, 70)'
