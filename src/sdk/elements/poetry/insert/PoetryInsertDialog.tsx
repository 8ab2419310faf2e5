/*
 * Lets the teacher choose or write a poem and hands it over for insertion. The dialog owns the
 * open tab, the results page, the poet, the new poem's title and the selection, and shares the
 * actions with the views inside through a context. The home, a poet's page and the wizard are
 * layers, each covered by the next and not unmounted. Moving between them clears the selection,
 * and every insertion, from a list or from the wizard, runs through the same `insert`. Leaving the
 * wizard asks first, since its input would be lost.
 */
import { Button, Modal } from 'antd'
import { useEffect, useState } from 'react'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { BaseModal } from '../../../ui/BaseModal'
import { useStageAtRest } from '../../../ui/tool-window/useStageAtRest'
import { PoetHomePage } from '../browse/PoetHomePage'
import { PoemCreationWizard } from '../wizard/PoemCreationWizard'
import type { Poet } from '../works/ClassicalWork'
import { preparePoem, type PoemToInsert } from '../works/preparePoem'
import { PoetryDialogContext, type PoetryDialogActions, type PoetrySelection } from './PoetryDialogContext'
import { PoetryDialogHeader } from './PoetryDialogHeader'
import { PoetryHome, type PoetryTab } from './PoetryHome'
import './poetryInsertDialog.css'
import { PoetryNetworkError } from './PoetryNetworkError'
import { useInsert } from './useInsert'

interface PoetryInsertDialogProps {
  /**
   * Read only at the first render; later changes have no effect.
   */
  firstTab: PoetryTab
  /** May take its time. When it fails, the dialog stays open. */
  onInsert(poem: PoemToInsert): unknown
  /** Gets the tab to begin with the next time. */
  onClose(tab: PoetryTab): void
}

/**
 * A poet's page and the writing of a poem each lie above what was there before, which stays as it is until it is seen
 * again.
 */
export function PoetryInsertDialog({ firstTab, onInsert, onClose }: PoetryInsertDialogProps) {
  // Decides whether the button for a new poem is offered on the teacher's own tab.
  const isEditMode = useService(IConfigService).isEditMode()
  const [tab, setTab] = useState(firstTab)
  // Kept apart from `tab`, so closing the results leads back to the tab that was open before.
  const [areResultsOpen, setAreResultsOpen] = useState(false)
  const [poet, setPoet] = useState<Poet>()
  /** Title of the poem that is being written. */
  const [newTitle, setNewTitle] = useState<string>()
  // One selection serves all lists; it names its list, so the same work isn't marked in two of
  // them.
  const [selection, selectPoetry] = useState<PoetrySelection>()
  /** What the teacher is about to leave in the middle of a poem. */
  const [leaving, setLeaving] = useState<'dialog' | 'wizard'>()
  // This callback hands back the textbook tab whichever was open, while the other ways of closing
  // hand back the present one.
  const { isInserting, insert } = useInsert(onInsert, () => onClose('textbook'))
  // Closes directly, without the question that `close` asks while a poem is being written.
  useStageAtRest(() => onClose(tab))
  // Runs once at mount, so elements selected later are left alone.
  useEffect(() => serviceAccessor.selectionService.clearActiveElements(), [])

  // Compared with undefined, because an empty title is a valid start: the button for a new poem
  // passes ''.
  const isCreating = newTitle !== undefined
  // With a poem under way, closing only opens the question; `leave` does the rest once it is
  // confirmed.
  const close = () => (isCreating ? setLeaving('dialog') : onClose(tab))
  const leave = () => {
    // Only leaving the dialog closes it. Leaving the wizard just clears the title, which uncovers
    // what lay below, such as the poet's page or the search results.
    if (leaving === 'dialog') onClose(tab)
    setLeaving(undefined)
    setNewTitle(undefined)
  }
  /** Going somewhere else takes the selection back. */
  const going =
    <Place,>(go: (place: Place) => void) =>
    (place: Place) => {
      // The selected card may be covered or gone after the move, and the insert button in the
      // footer would still act on it.
      selectPoetry(undefined)
      go(place)
    }
  // Handed to all views inside. Opening a poet or starting a poem goes through `going`; choosing
  // and inserting don't, so the selection remains while a poem is inserted.
  const actions: PoetryDialogActions = {
    selection,
    selectPoetry,
    // The preparation is passed as a function and not started here, in the same form as the wizard
    // passes its own.
    insertPoetry: (work) => void insert(() => preparePoem(work)),
    openPoet: going(setPoet),
    createPoetry: going(setNewTitle),
  }
  return (
    <PoetryDialogContext.Provider value={actions}>
      <BaseModal width={882} styles={{ body: { overflow: 'hidden' } }} onCancel={close}>
        <div className="orvu__poetry">
          <PoetryDialogHeader onClose={close} />
          <div className="pages">
            <PoetryHome
              isCovered={Boolean(poet) || isCreating}
              tab={tab}
              onTab={going(setTab)}
              areResultsOpen={areResultsOpen}
              onResults={going(setAreResultsOpen)}
            />
            {poet && (
              <div className="page" data-covered={isCreating}>
                <PoetHomePage key={poet.id} poet={poet} onBack={() => going(setPoet)(undefined)} />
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
              {isEditMode && tab === 'me' && !areResultsOpen && !poet && (
                <Button onClick={() => actions.createPoetry('')}>新建古诗词</Button>
              )}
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
      </BaseModal>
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
