/*
 * Leads through three steps that fill in one poem: its details, its original text and an optional
 * translation. The poem lives in the wizard and not in the steps, so going back and forth loses
 * nothing. Each step reports changes to the shared state, and its entry in the table decides when
 * the main button works. After the last step the parent gets a function that makes the page.
 */
import { Button } from 'antd'
import { useState } from 'react'
import { BackButton } from '../browse/BackButton'
import { buildClassicalWorkRecord } from '../records/classicalWorkElementCreator'
import { MyPoetryUploader } from '../works/myPoetry'
import { getPoetryBackgroundUrl } from '../works/poetryBackgrounds'
import type { PoemToInsert } from '../works/preparePoem'
import { emptyPoem, toPoemSource, type NewPoem } from './NewPoem'
import { PoemInfoStep, type PoemStepProps } from './PoemInfoStep'
import { PoemOriginalTextStep } from './PoemOriginalTextStep'
import { poemLines } from './poemRows'
import { PoemTranslationStep } from './PoemTranslationStep'
import './poemCreationWizard.css'
import { useBriefText } from './useBriefText'

/**
 * Texts of a step and its buttons, with the test that unlocks the next one.
 */
interface WizardStep {
  title: string
  next: string
  back: string
  isDone(poem: NewPoem): boolean
}

const wizardSteps: WizardStep[] = [
  {
    title: '一、填写诗词信息',
    next: '填写正文',
    back: '返回',
    // All three are required; an empty string in one keeps the button disabled.
    isDone: ({ title, author, dynasty }) => Boolean(title && author && dynasty),
  },
  { title: '二、填写正文', next: '填写翻译', back: '修改诗词信息', isDone: ({ rows }) => poemLines(rows).length > 0 },
  { title: '三、填写翻译（选填）', next: '完成创建', back: '修改正文', isDone: () => true },
]

interface PoemCreationWizardProps {
  /** To begin with. */
  title: string
  /**
   * Puts the button in its loading state, in which antd ignores clicks, so a second click doesn't
   * insert again.
   */
  isInserting: boolean
  /** Leaves the wizard. */
  onBack(): void
  /**
   * Gets a function rather than a page, so nothing is built or uploaded until the parent calls it.
   */
  onInsert(prepare: () => Promise<PoemToInsert>): void
}

/** Makes a page of the poem, and keeps it among the teacher's own. */
async function preparePage(poem: NewPoem): Promise<PoemToInsert> {
  const page = buildClassicalWorkRecord(toPoemSource(poem))
  // The page doesn't wait for it, and stays when the service doesn't take it.
  void MyPoetryUploader.createMyPoetry(page)
  // The address is awaited, so a failure here rejects the whole preparation, unlike one of the
  // upload.
  return { ...page, backgroundSource: await getPoetryBackgroundUrl(page.backgroundId) }
}

export function PoemCreationWizard({ title, isInserting, onBack, onInsert }: PoemCreationWizardProps) {
  // The title is only the starting value; a later change of the prop doesn't reach the poem.
  const [poem, setPoem] = useState(() => emptyPoem(title))
  const [step, setStep] = useState(0)
  const [error, showError] = useBriefText()
  // Renamed because the title of the poem is in scope already.
  const { title: heading, next, back, isDone } = wizardSteps[step]

  // Merges into the latest state, so two changes in a row don't undo each other. A step can pass a
  // function when its new fields depend on the current poem.
  const change: PoemStepProps['onChange'] = (fields) =>
    setPoem((current) => ({ ...current, ...(typeof fields === 'function' ? fields(current) : fields) }))
  const goOn = () => {
    // Steps 0 and 1 move on, and step 2 inserts.
    if (step < wizardSteps.length - 1) setStep(step + 1)
    else onInsert(() => preparePage(poem))
  }
  return (
    <div className="wizard">
      <header>
        <BackButton text={back} onClick={() => (step === 0 ? onBack() : setStep(step - 1))} />
        <h2>{heading}</h2>
      </header>
      <div className="list">
        {step === 0 && <PoemInfoStep poem={poem} onChange={change} />}
        {step === 1 && <PoemOriginalTextStep poem={poem} onChange={change} onError={showError} />}
        {step === 2 && <PoemTranslationStep poem={poem} onChange={change} onError={showError} />}
      </div>
      <footer>
        <span className="error" role="alert">
          {error}
        </span>
        <Button type="primary" disabled={!isDone(poem)} loading={isInserting} onClick={goOn}>
          {next}
        </Button>
      </footer>
    </div>
  )
}
