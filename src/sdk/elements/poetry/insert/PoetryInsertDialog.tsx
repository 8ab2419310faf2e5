import { Button, message, Modal } from 'antd'
import { useEffect, useRef, useState } from 'react'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { BackButton } from '../browse/BackButton'
import { MyPoetryTab } from '../browse/MyPoetryTab'
import { PoetHomePage } from '../browse/PoetHomePage'
import { PoetryPoetTab } from '../browse/PoetryPoetTab'
import { PoetrySearchBox } from '../browse/PoetrySearchBox'
import { PoetrySearchResult } from '../browse/PoetrySearchResult'
import { PoetryTextbookTab } from '../browse/PoetryTextbookTab'
import { useWorkSearch } from '../browse/useWorkSearch'
import { workKey } from '../browse/WorkCard'
import { BookIcon, PenIcon, PoetIcon } from '../poetryIcons'
import { poetryLogger } from '../poetryLogger'
import { PoemCreationWizard } from '../wizard/PoemCreationWizard'
import type { Poet } from '../works/ClassicalWork'
import { classicalWorksApi } from '../works/classicalWorksApi'
import { preparePoem, type PoemToInsert } from '../works/preparePoem'
import { PoetryDialogContext, type PoetrySelection } from './PoetryDialogContext'
import { PoetryDialogHeader } from './PoetryDialogHeader'
import './poetryInsertDialog.css'
import { PoetryNetworkError } from './PoetryNetworkError'
import { useStageAtRest } from './useStageAtRest'

const tabs = [
  { key: 'textbook', name: '教材', Icon: BookIcon },
  { key: 'poet', name: '诗人', Icon: PoetIcon },
  { key: 'me', name: '我的', Icon: PenIcon },
] as const

export type PoetryTab = (typeof tabs)[number]['key']

interface PoetryInsertDialogProps {
  firstTab: PoetryTab
  onInsert(poem: PoemToInsert): void
  /** Gets the tab to begin with the next time. */
  onClose(tab: PoetryTab): void
}

/**
 * The tabs lie at the bottom, what was searched, a poet's page and the writing of a poem each lie above what was there
 * before. All stay as they are until they are seen again.
 */
export function PoetryInsertDialog({ firstTab, onInsert, onClose }: PoetryInsertDialogProps) {
  const isEditMode = useService(IConfigService).isEditMode()
  const [tab, setTab] = useState(firstTab)
  const [isPoetTabUsed, setIsPoetTabUsed] = useState(firstTab === 'poet')
  const [areResultsOpen, setAreResultsOpen] = useState(false)
  const [poet, setPoet] = useState<Poet>()
  /** Title of the poem that is being written. */
  const [newTitle, setNewTitle] = useState<string>()
  const [selection, selectPoetry] = useState<PoetrySelection>()
  const [isLogin, setIsLogin] = useState(true)
  /** What the teacher is about to leave in the middle of a poem. */
  const [leaving, setLeaving] = useState<'dialog' | 'wizard'>()
  const { isInserting, insert } = useInsert(onInsert, () => onClose('textbook'))

  const search = useWorkSearch(({ works }) =>
    selectPoetry((current) =>
      current && works.some((work) => workKey(work) === workKey(current.work)) ? current : undefined,
    ),
  )
  useStageAtRest(() => onClose(tab))
  useEffect(() => {
    // Only teachers who are signed in have poems of their own.
    classicalWorksApi.getMyPoetryGroupList().catch(() => setIsLogin(false))
  }, [])

  const isCreating = newTitle !== undefined
  const close = () => (isCreating ? setLeaving('dialog') : onClose(tab))
  const leave = () => {
    if (leaving === 'dialog') onClose(tab)
    setLeaving(undefined)
    setNewTitle(undefined)
  }
  /** Each step to another place takes the selection back. */
  const withoutSelection =
    <Args extends unknown[]>(go: (...args: Args) => void) =>
    (...args: Args) => {
      selectPoetry(undefined)
      go(...args)
    }
  const switchTab = withoutSelection((next: PoetryTab) => {
    if (next === 'poet') setIsPoetTabUsed(true)
    setTab(next)
  })
  const closeResults = withoutSelection(() => setAreResultsOpen(false))
  const openResults = withoutSelection(() => setAreResultsOpen(true))
  const closePoet = withoutSelection(() => setPoet(undefined))
  const createPoetry = withoutSelection((title?: string) => setNewTitle(title ?? ''))

  const actions = {
    selection,
    selectPoetry,
    insertPoetry: (work: PoetrySelection['work']) => void insert(() => preparePoem(work)),
    openPoet: withoutSelection(setPoet),
    createPoetry,
  }
  const isOnMyTab = tab === 'me' && !areResultsOpen && !poet
  return (
    <PoetryDialogContext.Provider value={actions}>
      <div className="orvu__poetry">
        <PoetryDialogHeader onClose={close} />
        <div className="pages">
          <div className="home" data-covered={Boolean(poet) || isCreating}>
            {isLogin && (
              <div className="search-row">
                {areResultsOpen && <BackButton onClick={closeResults} />}
                <PoetrySearchBox search={search} onOpenResults={openResults} />
              </div>
            )}
            <div className="tabs" role="tablist" hidden={areResultsOpen}>
              {tabs
                .filter(({ key }) => isLogin || key !== 'me')
                .map(({ key, name, Icon }) => (
                  <button key={key} type="button" role="tab" aria-selected={key === tab} onClick={() => switchTab(key)}>
                    <Icon width={18} height={18} />
                    {name}
                  </button>
                ))}
            </div>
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
          {poet && (
            <div className="page" data-covered={isCreating}>
              <PoetHomePage poet={poet} onBack={closePoet} />
            </div>
          )}
          {isCreating && (
            <div className="page">
              <PoemCreationWizard
                title={newTitle}
                isInserting={isInserting}
                onBack={() => setLeaving('wizard')}
                onInsert={(prepare) => void insert(prepare)}
              />
            </div>
          )}
          <PoetryNetworkError />
        </div>
        {!isCreating && (
          <footer>
            {isOnMyTab && isEditMode && <Button onClick={() => createPoetry()}>新建古诗词</Button>}
            <Button
              type="primary"
              disabled={!selection && !isInserting}
              loading={isInserting}
              onClick={() => selection && actions.insertPoetry(selection.work)}
            >
              插入诗词
            </Button>
          </footer>
        )}
      </div>
      <Modal
        open={Boolean(leaving)}
        width={360}
        centered
        title="退出创建"
        okText="退出"
        cancelText="继续创建"
        onOk={leave}
        onCancel={() => setLeaving(undefined)}
      >
        退出后，已填写的内容不会保留。确定要退出吗？
      </Modal>
    </PoetryDialogContext.Provider>
  )
}

/** One poem at a time. The dialog stays open when it can't be inserted. */
function useInsert(onInsert: (poem: PoemToInsert) => void, onDone: () => void) {
  const isBusy = useRef(false)
  const isOpen = useRef(true)
  const [isInserting, setIsInserting] = useState(false)
  useEffect(() => () => void (isOpen.current = false), [])
  const insert = async (prepare: () => Promise<PoemToInsert>) => {
    if (isBusy.current) return
    isBusy.current = true
    setIsInserting(true)
    try {
      const poem = await prepare()
      // The teacher may have thought better of it.
      if (!isOpen.current) return
      onInsert(poem)
      onDone()
    } catch (error) {
      poetryLogger().error('The poem could not be inserted.', error)
      void message.error('古诗词插入失败，请稍后重试')
    }
    isBusy.current = false
    setIsInserting(false)
  }
  return { isInserting, insert }
}
