/*
 * Lists textbook works by grade for one school stage at a time. The grades come first, each with
 * the ids of its works; the works themselves are fetched per grade as sections come into view.
 * Changing the stage loads its first grades beforehand, so the new list doesn't open with
 * placeholders.
 */
import { Select } from 'antd'
import { useState } from 'react'
import type { ClassicalWork } from '../works/ClassicalWork'
import { classicalWorksApi } from '../works/classicalWorksApi'
import { LoadingFailed } from './LoadingFailed'
import { PoetryWorkCard } from './PoetryWorkCard'
import { SectionList } from './SectionList'
import { useFetched } from './useFetched'
import { useSectionItems } from './useSectionItems'

/**
 * These must equal the `stage` values of the grades, which are filtered by them. The first is
 * shown at the start.
 */
const schoolStages = ['小学', '初中', '高中']
/** Enough to fill the list. */
const GRADES_IN_ADVANCE = 3

/** The works that are read at school, grade by grade. */
export function PoetryTextbookTab() {
  const { value: grades = [], hasFailed, load: loadGrades } = useFetched(classicalWorksApi.getGradeWorksRange)
  const [stage, setStage] = useState(schoolStages[0])
  // A section is named by its grade alone, so a grade must not occur in two stages. Its range is a
  // list of ids: "12,15" becomes ["12", "15"].
  const { items, failed, load } = useSectionItems<ClassicalWork>((name) =>
    classicalWorksApi.getByWorksIds(grades.find(({ grade }) => grade === name)!.worksRange.split(',')),
  )

  const gradesOf = (schoolStage: string) => grades.filter((grade) => grade.stage === schoolStage)
  const showStage = async (next: string) => {
    const first = gradesOf(next).slice(0, GRADES_IN_ADVANCE)
    // `load` answers false instead of rejecting, and grades fetched earlier resolve at once.
    const areLoaded = await Promise.all(first.map(({ grade }) => load(grade)))
    // If one grade fails, the present stage stays, and so does the choice shown in the select. A
    // stage without grades passes, as `every` is true for an empty list.
    if (areLoaded.every(Boolean)) setStage(next)
  }
  if (hasFailed) return <LoadingFailed onRetry={loadGrades} />
  if (grades.length === 0) return null
  return (
    <SectionList
      key={stage}
      label={
        <Select
          aria-label="学段"
          value={stage}
          options={schoolStages.map((value) => ({ value, label: value }))}
          onChange={showStage}
        />
      }
      sections={gradesOf(stage).map(({ grade }) => ({ name: grade, title: stage + grade }))}
      items={items}
      failed={failed}
      onNeed={load}
      draw={(works, grade) => (
        <div className="works">
          {works.map((work) => (
            <PoetryWorkCard key={work.id} work={work} list={grade} />
          ))}
        </div>
      )}
    />
  )
}
