/*
 * Combines the search row, the tabs and the page of full results. Which tab is open and whether
 * results are shown is decided by the dialog; the search itself lives here, so it outlasts the
 * opening and closing of the results. Pages that are covered stay mounted and are only marked as
 * such, which keeps what they have loaded. Without a sign-in, the search row and the teacher's own
 * tab are left out.
 */
import { useEffect, useState } from 'react'
import { PageIcon } from '../../elementIcons'
import { BackButton } from '../browse/BackButton'
import { MyPoetryTab } from '../browse/MyPoetryTab'
import { PoetryPoetTab } from '../browse/PoetryPoetTab'
import { PoetrySearchBox } from '../browse/PoetrySearchBox'
import { PoetrySearchResult } from '../browse/PoetrySearchResult'
import { PoetryTextbookTab } from '../browse/PoetryTextbookTab'
import { useWorkSearch } from '../browse/useWorkSearch'
import { workKey } from '../browse/PoetryWorkCard'
import { PenIcon, PoetIcon } from '../poetryIcons'
import { classicalWorksApi } from '../works/classicalWorksApi'
import { usePoetryDialog } from './PoetryDialogContext'

/**
 * The keys are literal types because of `as const`, and `PoetryTab` is derived from them, so a new
 * entry widens that type as well.
 */
const tabs = [
  { key: 'textbook', name: '教材', Icon: PageIcon },
  { key: 'poet', name: '诗人', Icon: PoetIcon },
  { key: 'me', name: '我的', Icon: PenIcon },
] as const

export type PoetryTab = (typeof tabs)[number]['key']

interface PoetryHomeProps {
  /**
   * True while a poet's page or the wizard lies above; the home stays mounted below.
   */
  isCovered: boolean
  tab: PoetryTab
  onTab(tab: PoetryTab): void
  /** Whether all that was found is shown in place of the tabs. */
  areResultsOpen: boolean
  /**
   * The dialog also drops the selection on this call, as it does on `onTab`.
   */
  onResults(areOpen: boolean): void
}

/** Where works are looked for. */
export function PoetryHome({ isCovered, tab, onTab, areResultsOpen, onResults }: PoetryHomeProps) {
  const { selectPoetry } = usePoetryDialog()
  // Once opened, the poet tab stays mounted and is only covered, so its fetched poets survive a
  // change of tab. The other two tabs are mounted anew each time. It starts as used when the
  // dialog opens on it.
  const [isPoetTabUsed, setIsPoetTabUsed] = useState(tab === 'poet')
  // Assumed until the request below fails, so that the search row and the tab don't appear late
  // for those who are signed in.
  const [isLogin, setIsLogin] = useState(true)
  useEffect(() => {
    // Only teachers who are signed in have poems of their own.
    classicalWorksApi.getMyPoetryGroupList().catch(() => setIsLogin(false))
  }, [])

  // Keeps the selection only if the new search has found the same work, compared by key. The
  // updater form is needed because this runs after a request, when the selection may have changed
  // since the search began.
  const search = useWorkSearch(({ works }) =>
    selectPoetry((current) =>
      current && works.some((work) => workKey(work) === workKey(current.work)) ? current : undefined,
    ),
  )
  const switchTab = (next: PoetryTab) => {
    // Set together with the change of tab, as the page is mounted by this flag and not by `tab`.
    if (next === 'poet') setIsPoetTabUsed(true)
    onTab(next)
  }
  return (
    <div className="home" data-covered={isCovered}>
      {isLogin && (
        <div className="search-row">
          {areResultsOpen && <BackButton onClick={() => onResults(false)} />}
          <PoetrySearchBox search={search} onOpenResults={() => onResults(true)} />
        </div>
      )}
      {!areResultsOpen && (
        <div className="tabs" role="tablist">
          {tabs
            .filter(({ key }) => isLogin || key !== 'me')
            .map(({ key, name, Icon }) => (
              <button key={key} type="button" role="tab" aria-selected={key === tab} onClick={() => switchTab(key)}>
                <Icon width={18} height={18} />
                {name}
              </button>
            ))}
        </div>
      )}
      <div className="tab-pages">
        {tab === 'textbook' && (
          <div className="tab-page" data-covered={areResultsOpen}>
            <PoetryTextbookTab />
          </div>
        )}
        {isPoetTabUsed && (
          <div className="tab-page" data-covered={areResultsOpen || tab !== 'poet'}>
            <PoetryPoetTab />
          </div>
        )}
        {tab === 'me' && (
          <div className="tab-page" data-covered={areResultsOpen}>
            <MyPoetryTab />
          </div>
        )}
        {areResultsOpen && (
          <div className="tab-page">
            <div className="list">{search.results && <PoetrySearchResult results={search.results} />}</div>
          </div>
        )}
      </div>
    </div>
  )
}
