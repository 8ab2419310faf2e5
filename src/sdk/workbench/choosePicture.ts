import { message } from 'antd'
import { readPicture, type ReadPicture } from './readPicture'

/** Says which files can't be shown. */
export const refuse = (files: File[]) => void message.warning(`无法插入：${files.map(({ name }) => name).join('、')}`)

/** Lets the user choose a picture. Settles only if one was chosen that the page can show. */
export function choosePicture(): Promise<ReadPicture> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = 'image/*'
  const chosen = new Promise<ReadPicture>((resolve) => {
    input.onchange = async () => {
      const [file] = input.files!
      const picture = await readPicture(file)
      if (picture) resolve(picture)
      else refuse([file])
    }
  })
  input.click()
  return chosen
}
