import type { DesktopFacts } from '@shared/desktopFacts'

declare const desktopFacts: DesktopFacts

/** The desktop process declares them in front of this script. */
export const facts = desktopFacts
