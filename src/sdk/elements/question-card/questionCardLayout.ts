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
async function fittedHeight({ url }: PictureLink): Promise<number> {
  const { width, height } = await getImageWH(url)
  return (questionCardLayout.contentWidth * height) / width
}

/** Nothing for a picture that the card doesn't have. */
const heightOf = async (picture?: PictureLink) => (picture?.url ? fittedHeight(picture) : undefined)

/** Of what a closed card shows. */
export async function questionBlockHeight(question?: PictureLink, option?: PictureLink): Promise<number> {
  const { questionBase, optionGap } = questionCardLayout
  const [questionHeight = 0, optionHeight] = await Promise.all([heightOf(question), heightOf(option)])
  return questionBase + questionHeight + (optionHeight === undefined ? 0 : optionGap + optionHeight)
}

/** Of what opening a card adds. */
export async function answerSectionHeight(answer?: PictureLink, analysis?: PictureLink): Promise<number> {
  const { answerBase, analysisBase } = questionCardLayout
  const [answerHeight = 0, analysisHeight] = await Promise.all([heightOf(answer), heightOf(analysis)])
  return answerBase + answerHeight + (analysisHeight === undefined ? 0 : analysisBase + analysisHeight)
}
