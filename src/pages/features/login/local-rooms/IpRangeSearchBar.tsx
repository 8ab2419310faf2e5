import { useEffect, useState } from 'react'
import type { IpRange } from '@shared/exposed'
import { Button, Dropdown, inputPatterns, LoadingIcon, showMessage, TextInput } from '@pages/ui-kit'
import styles from './IpRangeSearchBar.module.css'
import { splitAddress } from './ipRanges'
import { localRoomDialogStore } from './localRoomDialogStore'

interface IpRangeSearchBarProps {
  isSearching: boolean
  onSearch: () => void
}

/** The range of addresses to search, first that of this computer's first network. */
export function IpRangeSearchBar({ isSearching, onSearch }: IpRangeSearchBarProps) {
  const [ranges] = useState(() => window.osHelper.getIpRange())
  // The fields show what was typed at once. The store tells of it in the next turn, which is too late for the next key.
  const [range, setRange] = useState<IpRange | []>(ranges[0] ?? [])
  const [start = '', end = ''] = range
  useEffect(() => localRoomDialogStore.set({ ipRangeSearchParams: range }), [range])

  function changeAddress(place: 0 | 1, address: string) {
    const next = [...range] as IpRange
    next[place] = address
    setRange(next)
  }

  function search() {
    if ([start, end].every((address) => inputPatterns.ipV4.test(address))) onSearch()
    else showMessage({ type: 'error', msg: 'IP 格式不正确' })
  }

  return (
    <div className={styles.bar}>
      <IpRangeMenu ranges={ranges} onChoose={setRange}>
        <div className={styles.fields}>
          <AddressField address={start} onChange={(address) => changeAddress(0, address)} />
          <span className={styles.dash} />
          <AddressField address={end} onChange={(address) => changeAddress(1, address)} />
        </div>
      </IpRangeMenu>
      <Button
        type="primary"
        icon={isSearching ? <LoadingIcon className={styles.turning} /> : undefined}
        onClick={search}
      >
        搜索
      </Button>
    </div>
  )
}

/** The network's part of the address stands before the field and stays. */
function AddressField({ address, onChange }: { address: string; onChange: (address: string) => void }) {
  const [prefix, suffix] = splitAddress(address)
  return (
    <span className={styles.address}>
      {prefix && `${prefix}.`}
      <TextInput
        value={suffix}
        placeholder="请输入"
        allowClear
        disabled={!prefix}
        className={styles.input}
        onChange={({ target }) => onChange(`${prefix}.${target.value.trim()}`)}
      />
    </span>
  )
}

interface IpRangeMenuProps {
  ranges: IpRange[]
  onChoose: (range: IpRange) => void
  children: JSX.Element
}

function IpRangeMenu({ ranges, onChoose, children }: IpRangeMenuProps) {
  const items = ranges.map((range) => ({
    key: range.join(),
    label: `${range[0]} ~ ${range[1]}`,
    onClick: () => onChoose(range),
  }))
  return (
    <Dropdown menu={{ items }} disabled={ranges.length === 0} placement="bottomLeft" align={{ offset: [0, 24] }}>
      {children}
    </Dropdown>
  )
}
