/*
 * Has ExamParseClient parse one file while the step is shown, then passes the questions on or
 * shows the reason for the failure. Leaving the step, or another filePath, ends the listening and
 * stops the parser.
 */
import { useEffect, useRef, useState } from 'react'
import type { ParsedExamQuestion } from '@shared/channels/examParse'
import { ExamParseClient, LoggerClient } from '@pages/channels'
import { Button } from '@pages/ui-kit'
import styles from './ExamParseStep.module.css'
import { ImportArea } from './ImportArea'

interface ExamParseStepProps {
  filePath: string
  onParsed: (questions: ParsedExamQuestion[]) => void
  onUploadAgain: () => void
}

const noQuestions = '没有找到试题。请把题号写成“1.”，选项写成“A.”，如示例所示'

export function ExamParseStep({ filePath, onParsed, onUploadAgain }: ExamParseStepProps) {
  const [failure, setFailure] = useState<string>()
  // Holds the latest onParsed, so that a new function from the parent doesn't restart the parser.
  const report = useRef(onParsed)
  useEffect(() => {
    report.current = onParsed
  })
  useEffect(() => {
    function fail(error: unknown, reason: string) {
      LoggerClient.error('examPaser error', error)
      setFailure(reason)
    }
    // Listens before the start, so that a quick result isn't missed.
    const stopListening = ExamParseClient.onParseFinish((error, questions) => {
      if (error) fail(error, String(error))
      else if (!questions?.length) fail(error, noQuestions)
      else report.current(questions)
    })
    ExamParseClient.start(filePath).catch((error) => fail(error, '解析程序没有响应，请稍后重试'))
    return () => {
      stopListening()
      ExamParseClient.stop().catch(() => {}) // Nothing listens any more.
    }
  }, [filePath])

  return (
    <ImportArea isBusy={!failure}>
      {failure ? '解析错误' : '文件解析中，请稍后'}
      {failure && (
        <>
          <div className={styles.reason}>{failure}</div>
          <Button type="link" onClick={onUploadAgain}>
            重新上传
          </Button>
        </>
      )}
    </ImportArea>
  )
}
