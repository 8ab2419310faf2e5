import { useEffect, useRef, useState } from 'react'
import type { ParsedExamQuestion } from '@shared/channels/examParse'
import { ExamParseClient, LoggerClient } from '@pages/channels'
import { Button } from '@pages/ui-kit'
import { ImportArea } from './ImportArea'

interface ExamParseStepProps {
  filePath: string
  onParsed: (questions: ParsedExamQuestion[]) => void
  onUploadAgain: () => void
}

export function ExamParseStep({ filePath, onParsed, onUploadAgain }: ExamParseStepProps) {
  const [hasFailed, setFailed] = useState(false)
  const report = useRef(onParsed)
  useEffect(() => {
    report.current = onParsed
  })
  useEffect(() => {
    function fail(error: unknown) {
      LoggerClient.error('examPaser error', error)
      setFailed(true)
    }
    const stopListening = ExamParseClient.onParseFinish((error, questions) => {
      if (error || !questions?.length) fail(error)
      else report.current(questions)
    })
    ExamParseClient.start(filePath).catch(fail)
    return () => {
      stopListening()
      ExamParseClient.stop().catch(() => {}) // Nothing listens any more.
    }
  }, [filePath])

  return (
    <ImportArea isBusy={!hasFailed}>
      {hasFailed ? '解析错误' : '文件解析中，请稍后'}
      {hasFailed && (
        <Button type="link" onClick={onUploadAgain}>
          重新上传
        </Button>
      )}
    </ImportArea>
  )
}
