import { getImageWH } from '../../kernel/utils/pictures'
import type { BlobUri, HttpUri } from '../../save-info/links/links'

export type PictureLink = HttpUri | BlobUri

/** Lengths at the size that the card is laid out for, px. `QuestionCard.css` has what they consist of. */
export const questionCardLayout = {
  width: 750,
  /** Of every picture. */
  contentWidth: 670,
  /** What stands around the pictures. */
  questionBase: 74,
  optionGap: 14,
  answerBase: 66,
  analysisBase: 36,
}

/** The height of a picture that is as wide as the content. One that doesn't load counts as a square. */
export async function fittedHeight({ url }: PictureLink): Promise<number> {
  const { width, height } = await getImageWH(url)
  return (questionCardLayout.contentWidth * height) / width
}

/** Of what a closed card shows. */
export async function questionBlockHeight(question: PictureLink, option?: PictureLink): Promise<number> {
  const { questionBase, optionGap } = questionCardLayout
  const heights = await Promise.all([fittedHeight(question), option?.url ? fittedHeight(option) : undefined])
  return questionBase + heights[0] + (heights[1] === undefined ? 0 : optionGap + heights[1])
}

/** Of what opening a card adds. */
export async function answerSectionHeight(answer?: PictureLink, analysis?: PictureLink): Promise<number> {
  const { answerBase, analysisBase } = questionCardLayout
  const heights = await Promise.all([
    answer?.url ? fittedHeight(answer) : 0,
    analysis?.url ? fittedHeight(analysis) : undefined,
  ])
  return answerBase + heights[0] + (heights[1] === undefined ? 0 : analysisBase + heights[1])
}
