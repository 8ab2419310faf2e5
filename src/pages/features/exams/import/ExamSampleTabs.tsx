/*
 * Offers the sample papers as tabs, with a download for those that have a URL and an example of
 * the layout below. Fetched samples replace the built-in ones as soon as there are any.
 */
import { useState } from 'react'
import { Button, ToolIcon } from '@pages/ui-kit'
import { downloadExamSample } from './downloadExamSample'
import { ExamplePaper } from './ExamplePaper'
import { ExamSampleTab } from './ExamSampleTab'
import styles from './ExamSampleTabs.module.css'
import { builtInSamples, teachingExamStore } from './teachingExamStore'

/** Shows how a Word file must look for its questions to be found. */
export function ExamSampleTabs() {
  const fetched = teachingExamStore((state) => state.examsSampleList)
  const samples = fetched.length > 0 ? fetched : builtInSamples
  const [chosen, setChosen] = useState<string>()
  // The choice is kept by name. findIndex gives -1 when nothing is chosen or the name isn't in the
  // list, and Math.max turns that into the first sample.
  const index = Math.max(
    0,
    samples.findIndex(({ paperName }) => paperName === chosen),
  )
  // The layout goes by position: index 1 puts the answers last, 0 and 2 don't.
  const sample = samples[index]
  return (
    <section className={styles.samples}>
      <div className={styles.tabs}>
        {samples.map(({ paperName }, position) => (
          <ExamSampleTab
            key={paperName}
            data={paperName}
            label={position + 1}
            selected={position === index}
            onClick={setChosen}
          />
        ))}
        {sample.paperUrl && (
          <Button
            type="link"
            size="small"
            className={styles.download}
            icon={<ToolIcon name="download-simple" />}
            onClick={() => downloadExamSample(sample)}
          >
            下载示例{index + 1}
          </Button>
        )}
      </div>
      <ExamplePaper hasAnswersLast={index % 2 === 1} />
    </section>
  )
}
