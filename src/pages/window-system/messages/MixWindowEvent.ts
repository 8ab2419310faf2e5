/** The framework's own cross-window messages. */
export const MixWindowEvent = {
  /** A window's page has rendered. */
  childWindowFinishRender: 'mix-window-child-window-finish-render',
} as const
