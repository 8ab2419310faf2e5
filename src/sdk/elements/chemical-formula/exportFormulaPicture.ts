import dayjs from 'dayjs'
import { orvuDepsContainer } from '../../kernel/di/container'
import { ILogService } from '../../kernel/ids/ILogService'
import { FileDownload } from '../../kernel/utils/FileDownload'

export const formulaBoxClass = (id: string) => `chemical-formula-${id}`

/** Saves the formula, as it is on the slide, as a file that is named by the time. */
export async function exportFormulaPicture(id: string) {
  const box = document.querySelector(`.${formulaBoxClass(id)}`)
  if (!box) return
  const fileName = `${dayjs().format('YYYYMMDDHHmmss')}.jpeg`
  try {
    const { snapdom } = await import('@zumer/snapdom')
    const canvas = await snapdom.toCanvas(box, { backgroundColor: '#ffffff', exclude: ['.to-edit'] })
    await new FileDownload(canvas.toDataURL('image/jpeg', 0.95), { fileName }).download()
  } catch (error) {
    orvuDepsContainer.get(ILogService).warn(`The formula ${id} was not exported.`, error)
  }
}
