/*
 * Lists the teacher's own poems and carries out their renaming and deletion. Cards report what is
 * wanted; each edit runs through one wrapper that shows the loading line, reports a failure and
 * never rejects. After an edit the list is fetched again whether it worked or not, since the list
 * is only ever changed by fetching. The selection in the dialog is shared, so it is moved or
 * dropped along with the poems.
 */
import { message, Modal } from 'antd'
import { useRef, useState } from 'react'
import { sdkAssets } from '../../../assets/sdkAssets'
import { usePoetryDialog } from '../insert/PoetryDialogContext'
import { poetryLogger } from '../poetryLogger'
import { classicalWorksApi } from '../works/classicalWorksApi'
import { listMyPoetry, loadMyPoetryElement, MyPoetryUploader, type MyPoetryWork } from '../works/myPoetry'
import { LoadingFailed } from './LoadingFailed'
import { MyPoetryCard } from './MyPoetryCard'
import { NothingFound } from './NothingFound'
import { useFetched } from './useFetched'

/**
 * Must be the same for the cards and for the selection set after a rename, as a card is marked
 * only when both the list and the work match.
 */
const listName = 'me'

/** The list names the poem, and so does its page. */
async function renamePoem(poem: MyPoetryWork, title: string) {
  // The page is fetched before anything is changed, so a poem that can't be opened keeps its name
  // in the list too.
  const page = await loadMyPoetryElement(poem)
  if (!page) throw new Error(`The teacher's own poem ${poem.uid} could not be opened.`)
  await classicalWorksApi.renameMyPoetry(poem.uid, title)
  // The whole page is written back with only its title replaced. A returned error is thrown, so
  // that the caller sees it like a failed request.
  const { error } = (await MyPoetryUploader.overridePoetry({ ...page, title })) ?? {}
  if (error) throw error
}

export function MyPoetryTab() {
  const { selectPoetry } = usePoetryDialog()
  const list = useRef<HTMLDivElement>(null)
  // The earlier value stays while `load` runs again, so the cards remain visible during a refresh.
  const { value: poems, hasFailed, load } = useFetched(listMyPoetry)
  const [isChanging, setIsChanging] = useState(false)
  const [poemToDelete, setPoemToDelete] = useState<MyPoetryWork>()

  /** Answers whether it worked. */
  const change = async (edit: () => Promise<void>): Promise<boolean> => {
    // Shows the loading line above the cards until the edit ends either way.
    setIsChanging(true)
    try {
      await edit()
      return true
    } catch (error) {
      poetryLogger().error("The teacher's own poem could not be changed.", error)
      void message.error('操作失败，请稍后重试')
      return false
    } finally {
      setIsChanging(false)
    }
  }
  const rename = async (poem: MyPoetryWork, title: string) => {
    const isRenamed = await change(() => renamePoem(poem, title))
    // Fetched even after a failure, because the list may have been renamed already when writing
    // the page failed.
    const listed = await load()
    // The renamed poem has another id, and stands first.
    if (isRenamed) selectPoetry(listed?.[0] && { list: listName, work: listed[0] })
  }
  const confirmDelete = () => {
    // Taken before the state is cleared. The assertion holds because the confirmation is open only
    // while a poem is set.
    const { uid } = poemToDelete!
    setPoemToDelete(undefined)
    // The deleted poem may be the selected one, and the dialog's insert button works on the
    // selection.
    selectPoetry(undefined)
    list.current?.scrollTo({ top: 0 })
    // `change` answers false instead of rejecting, so the list is loaded again in either case.
    void change(() => classicalWorksApi.deleteMyPoetry(uid)).then(load)
  }
  return (
    <div className="list" ref={list}>
      {hasFailed && <LoadingFailed onRetry={load} />}
      {(isChanging || (!poems && !hasFailed)) && (
        <p className="loading">
          <img src={sdkAssets.orvu_images_common_ic_loading_green} alt="" />
          正在加载我的诗词
        </p>
      )}
      {poems?.length === 0 && <NothingFound>赶快创建属于你的古诗词，丰富古诗词资源库吧！</NothingFound>}
      <div className="works">
        {poems?.map((poem) => (
          <MyPoetryCard
            key={poem.uid}
            poem={poem}
            list={listName}
            onRename={(title) => void rename(poem, title)}
            onDelete={() => setPoemToDelete(poem)}
          />
        ))}
      </div>
      <MyPoetryDeleteConfirm
        poem={poemToDelete}
        onConfirm={confirmDelete}
        onCancel={() => setPoemToDelete(undefined)}
      />
    </div>
  )
}

interface MyPoetryDeleteConfirmProps {
  /**
   * Its presence opens the dialog; undefined closes it.
   */
  poem?: MyPoetryWork
  onConfirm(): void
  onCancel(): void
}

function MyPoetryDeleteConfirm({ poem, onConfirm, onCancel }: MyPoetryDeleteConfirmProps) {
  return (
    <Modal
      open={Boolean(poem)}
      width={360}
      centered
      title="删除古诗词"
      okText="删除"
      okButtonProps={{ danger: true }}
      cancelText="取消"
      onOk={onConfirm}
      onCancel={onCancel}
    >
      确定要删除《{poem?.title}》吗？删除后无法恢复。
    </Modal>
  )
}
