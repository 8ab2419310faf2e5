import { createContext } from 'react'

/** How wide the texts are: a card follows its texts, those of a page fill it. */
export type WordCardLayout = { getHeaderWidth(): number } | { textWidth: number }

export const WordCardLayoutContext = createContext<WordCardLayout>({ getHeaderWidth: () => 0 })
