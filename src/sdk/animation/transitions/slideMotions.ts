/** Names of keyframes in transitions.css. */
interface Motion {
  leaving?: string
  arriving?: string
}

export interface SlideMotion {
  next: Motion
  prev: Motion
  /** Of the slide that moves. */
  mask?: string
  /** The slide that leaves is covered with the colour of the one that arrives. */
  isCovered?: boolean
}

const push = (side: string, opposite: string): SlideMotion => ({
  next: { leaving: `pageSlideTo${side}`, arriving: `redirectPageSlideTo${side}` },
  prev: { leaving: `pageSlideTo${opposite}`, arriving: `redirectPageSlideTo${opposite}` },
})

const circle = (inside: string, outside: string) =>
  `radial-gradient(circle, ${inside} var(--transition-circle), ${outside} calc(var(--transition-circle) + 1px))`

/** By transition key. */
export const slideMotions: Partial<Record<string, SlideMotion>> = {
  Fade: { next: { arriving: 'pageFadeIn' }, prev: { arriving: 'pageFadeIn' } },
  // A circle of the first slide closes over the second. Going back, it opens again.
  CircleIn: {
    next: { leaving: 'circleIn' },
    prev: { arriving: 'circleOut' },
    mask: circle('#000', 'transparent'),
  },
  // A hole in the first slide opens on the second. Going back, it closes again.
  CircleOut: {
    next: { leaving: 'circleOut' },
    prev: { arriving: 'circleIn' },
    mask: circle('transparent', '#000'),
  },
  LineReveal: { next: { arriving: 'wipeIn' }, prev: { leaving: 'wipeOut' } },
  SlideToLeft: push('Left', 'Right'),
  SlideToRight: push('Right', 'Left'),
  SlideToTop: push('Top', 'Bottom'),
  SlideToBottom: push('Bottom', 'Top'),
  SquaresWire: { next: {}, prev: {}, isCovered: true },
}
