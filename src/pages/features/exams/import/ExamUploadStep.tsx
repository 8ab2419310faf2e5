/*
 * Lets a teacher click or drop one Word file and hands its path on after a short wait. Clicks and
 * drops both need a title first, and both end in take, which either reports a fault or sets the
 * file. Setting the file switches the text in the area and starts the timer of the effect.
 */
import { type DragEvent, useEffect, useRef, useState } from 'react'
import { showMessage } from '@pages/ui-kit'
import { ImportArea } from './ImportArea'
import { pickWordFile } from './pickWordFile'

interface ExamUploadStepProps {
  examName: string
  onPicked: (filePath: string) => void
}

/** The desktop shell names the place of each picked or dropped file. */
type LocalFile = File & { path: string }

/** The teacher sees that the file was taken. */
const uploadingMs = 100

export function ExamUploadStep({ examName, onPicked }: ExamUploadStepProps) {
  const [file, setFile] = useState<LocalFile>()
  const picker = useRef<HTMLInputElement>(null)
  useEffect(() => {
    if (!file) return
    const timer = setTimeout(() => onPicked(file.path), uploadingMs)
    // Another file, a new onPicked or unmounting cancels the pending call, so a parent that passes
    // a fresh function on each render restarts the wait.
    return () => clearTimeout(timer)
  }, [file, onPicked])

  function checkHasTitle() {
    if (!examName) showMessage({ msg: '请先输入考试的标题', type: 'error' })
    return Boolean(examName)
  }
  function openPicker() {
    if (!checkHasTitle()) return
    // The same file may be picked again.
    picker.current!.value = ''
    picker.current!.click()
  }
  function take(files: FileList | null) {
    const picked = pickWordFile([...(files ?? [])] as LocalFile[])
    if (picked.fault) showMessage({ msg: picked.fault, type: 'error' })
    else if (picked.file) setFile(picked.file)
  }
  function drop(event: DragEvent) {
    // Otherwise the browser would open the dropped file itself.
    event.preventDefault()
    if (checkHasTitle()) take(event.dataTransfer.files)
  }

  return (
    <>
      <ImportArea onClick={openPicker} onDrop={drop}>
        {file ? (
          '文件上传中，请稍后'
        ) : (
          <span>
            <a>点击</a>或拖拽上传文件
          </span>
        )}
      </ImportArea>
      <input ref={picker} type="file" hidden accept=".docx,.doc" onChange={({ target }) => take(target.files)} />
    </>
  )
}
