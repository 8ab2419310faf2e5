import { useEffect, useRef, useState, type CSSProperties, type ReactElement, type ReactNode } from 'react'
import type { DropdownProps, MenuProps } from 'antd'
import { CheckIcon } from '../icons/kitIcons'
import { joinClasses } from '../joinClasses'
import { Dropdown } from './Dropdown'
import styles from './DropdownSelect.module.css'

type ItemKey = string | number

export interface DropdownSelectProps<Item> extends Pick<
  DropdownProps,
  'trigger' | 'open' | 'disabled' | 'rootClassName'
> {
  /** The menu opens from it. */
  children: ReactElement
  data?: Item[]
  getkey: (item: Item) => ItemKey
  /** When given, also as an empty list, the owner keeps the selection. */
  selected?: Item[]
  onSelectChange?: (selected: Item[]) => void
  multiple?: boolean
  onItemRender: (item: Item, index: number) => ReactNode
  itemClassName?: string
  selectedContainerClassName?: string
  emptyComponent?: ReactNode
  /** Stands under the list, below a line. */
  onBottomRender?: () => ReactNode
  className?: string
  style?: CSSProperties
  onOpenChange?: (open: boolean) => void
}

const noItems: never[] = []

/** A list of choices in a floating menu. */
export function DropdownSelect<Item>(props: DropdownSelectProps<Item>) {
  const { data = noItems, getkey, onItemRender, onBottomRender, rootClassName } = props
  const { selectedKeys, choose } = useSelection(props, data)

  const choices: MenuProps['items'] = data.map((item, index) => {
    const key = getkey(item)
    const isSelected = selectedKeys.has(key)
    return {
      key,
      onClick: () => choose(item),
      label: (
        <div
          className={joinClasses(
            styles.selectContainer,
            isSelected && styles.selected,
            isSelected && props.selectedContainerClassName,
            props.itemClassName,
          )}
        >
          <CheckIcon className={joinClasses(styles.right, isSelected && styles.selectedRight)} />
          {onItemRender(item, index)}
        </div>
      ),
    }
  })
  const nothing = { key: 'empty', label: <div className={styles.empty}>{props.emptyComponent}</div> }
  const isEmpty = data.length === 0

  return (
    <Dropdown
      rootClassName={joinClasses(styles.selectMenu, isEmpty && styles.emptyMenu, rootClassName)}
      disabled={props.disabled}
      open={props.open}
      trigger={props.trigger}
      onOpenChange={props.onOpenChange}
      mouseEnterDelay={0.5}
      autoAdjustOverflow
      menu={{ items: isEmpty ? [nothing] : choices }}
      popupRender={(menu) => (
        <div className={styles.box}>
          <div className={joinClasses(styles.menuContainer, props.className)} style={props.style}>
            {menu}
          </div>
          {onBottomRender && (
            <div className={styles.bottomContainer}>
              <div className={styles.divider} />
              {onBottomRender()}
            </div>
          )}
        </div>
      )}
    >
      {props.children}
    </Dropdown>
  )
}

function useSelection<Item>(props: DropdownSelectProps<Item>, data: Item[]) {
  const { selected, getkey, multiple, onSelectChange } = props
  const [ownKeys, setOwnKeys] = useState<ReadonlySet<ItemKey>>(new Set())
  const reported = useRef(ownKeys)

  useEffect(() => {
    if (selected || reported.current === ownKeys) return
    reported.current = ownKeys
    onSelectChange?.(data.filter((item) => ownKeys.has(getkey(item))))
  }, [ownKeys, selected, onSelectChange, data, getkey])

  function choose(item: Item) {
    const key = getkey(item)
    if (selected) {
      const others = selected.filter((one) => getkey(one) !== key)
      if (!multiple) onSelectChange?.([item])
      else onSelectChange?.(others.length < selected.length ? others : [...selected, item])
      return
    }
    const keys = new Set(multiple ? ownKeys : [])
    if (multiple && ownKeys.has(key)) keys.delete(key)
    else keys.add(key)
    setOwnKeys(keys)
  }

  return { selectedKeys: selected ? new Set(selected.map(getkey)) : ownKeys, choose }
}
