/** Slide units before scaling. */
export const wordCardWidth = 400
export const wordCardCollapsedHeight = 98
/** Taller content scrolls or is cut off. */
export const maxContentHeight = 443
/** Header and tabs; while editing also the buttons below the content. */
export const chromeHeight = { edit: 180, play: 144 }
