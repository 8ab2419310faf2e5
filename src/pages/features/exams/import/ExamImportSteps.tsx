/*
 * Switches between picking a file and parsing it, by whether filePath is set. The upload step sets
 * the path; the parse step either reports the questions through onParsed or clears the path, so
 * that another file can be picked.
 */
import { Steps } from 'antd'
import { useState } from 'react'
import type { ParsedExamQuestion } from '@shared/channels/examParse'
import styles from './ExamImportSteps.module.css'
import { ExamImportTips } from './ExamImportTips'
import { ExamParseStep } from './ExamParseStep'
import { ExamUploadStep } from './ExamUploadStep'

interface ExamImportStepsProps {
  examName: string
  onParsed: (questions: ParsedExamQuestion[]) => void
}

const steps = ['上传文档', '解析文档', '解析完成'].map((title) => ({ title }))

export function ExamImportSteps({ examName, onParsed }: ExamImportStepsProps) {
  // Undefined marks the first step and a path the second; after that onParsed hands over to the
  // caller.
  const [filePath, setFilePath] = useState<string>()
  return (
    <section className={styles.steps}>
      <Steps size="small" titlePlacement="vertical" current={filePath === undefined ? 0 : 1} items={steps} />
      {filePath !== undefined ? (
        <ExamParseStep filePath={filePath} onParsed={onParsed} onUploadAgain={() => setFilePath(undefined)} />
      ) : (
        <ExamUploadStep examName={examName} onPicked={setFilePath} />
      )}
      <ExamImportTips />
    </section>
  )
}
