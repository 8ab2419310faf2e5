/** Lets the user choose one file. Settles only if one was chosen. */
export function chooseFile(accept: string): Promise<File> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = accept
  const chosen = new Promise<File>((resolve) => {
    input.onchange = () => resolve(input.files![0])
  })
  input.click()
  return chosen
}
