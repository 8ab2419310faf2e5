/*
 * Shows one poem with its name, which turns into an input field while it is renamed. The same menu
 * opens with a right-click on the poem and, in edit mode, with the button beside the name.
 * Choosing rename fills the typed name, which alone decides whether the name or the field is
 * drawn. Nothing is stored here: the new name and the wish to delete go to the owner through the
 * callbacks.
 */
import { Dropdown, Input, type MenuProps } from 'antd'
import { useState } from 'react'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { MoreIcon } from '../poetryIcons'
import { stripEmoji } from '../records/poemText'
import type { MyPoetryWork } from '../works/myPoetry'
import { PoetryWorkCard } from './PoetryWorkCard'

interface MyPoetryCardProps {
  poem: MyPoetryWork
  list: string
  /**
   * Called only with a name that has no whitespace, isn't empty and differs from the present one.
   */
  onRename(title: string): void
  /**
   * Only passes on the wish; MyPoetryTab asks for confirmation before it deletes.
   */
  onDelete(): void
}

/** One of the teacher's own poems with its name below. While a courseware is edited, it can be renamed and deleted. */
export function MyPoetryCard({ poem, list, onRename, onDelete }: MyPoetryCardProps) {
  const isEditMode = useService(IConfigService).isEditMode()
  /** The new name while it is typed. */
  const [typed, setTyped] = useState<string>()

  // Runs when the field loses focus. Enter only blurs the field, so both ways of finishing come
  // through here once. All whitespace goes, so "静 夜 思" becomes "静夜思", and a name of mere spaces
  // becomes empty and leaves the poem as it was.
  const handleTitleRename = () => {
    const title = typed?.replaceAll(/\s/g, '')
    setTyped(undefined)
    if (title && title !== poem.title) onRename(title)
  }
  const menu: MenuProps = {
    items: [
      { key: 'rename', label: '重命名', onClick: () => setTyped(poem.title) },
      { key: 'delete', label: '删除', danger: true, onClick: onDelete },
    ],
  }
  return (
    <div className="my-poetry-card">
      <Dropdown menu={menu} trigger={['contextMenu']} disabled={!isEditMode}>
        <span>
          <PoetryWorkCard work={poem} list={list} />
        </span>
      </Dropdown>
      {typed === undefined ? (
        <div className="name">
          <span title={poem.title}>{poem.title}</span>
          {isEditMode && (
            <Dropdown menu={menu} trigger={['click']}>
              <button type="button" aria-label="更多">
                <MoreIcon width={16} height={16} />
              </button>
            </Dropdown>
          )}
        </div>
      ) : (
        <Input
          size="small"
          autoFocus
          maxLength={18}
          value={typed}
          onFocus={({ target }) => target.select()}
          onChange={({ target: { value } }) => setTyped(stripEmoji(value))}
          onBlur={handleTitleRename}
          onPressEnter={({ currentTarget }) => currentTarget.blur()}
        />
      )}
    </div>
  )
}
