import { range } from 'lodash-es'
import { useState } from 'react'
import { tableCreator } from '../../elements/table/tableCreator'
import { sdkIcons } from '../../icons/sdkIcons'
import { insertElement } from './insertElement'
import { ToolPanel } from './ToolButton'

const ROWS = 8
const COLUMNS = 8

/** The size of a new table is pointed at. */
export function TableTool() {
  const [size, setSize] = useState({ rowNum: 0, columnNum: 0 })
  return (
    <ToolPanel
      name="表格"
      icon={sdkIcons.toolbar.table}
      panel={(close) => (
        <div className="workbench-table-size" onMouseLeave={() => setSize({ rowNum: 0, columnNum: 0 })}>
          {range(ROWS * COLUMNS).map((place) => {
            const chosen = { rowNum: Math.floor(place / COLUMNS) + 1, columnNum: (place % COLUMNS) + 1 }
            const isInside = chosen.rowNum <= size.rowNum && chosen.columnNum <= size.columnNum
            return (
              <button
                key={place}
                type="button"
                aria-label={`${chosen.rowNum} 行 ${chosen.columnNum} 列`}
                aria-pressed={isInside}
                onMouseEnter={() => setSize(chosen)}
                onFocus={() => setSize(chosen)}
                onClick={() => {
                  close()
                  void insertElement(tableCreator(chosen))
                }}
              />
            )
          })}
          <p>{size.rowNum > 0 ? `${size.rowNum} 行 × ${size.columnNum} 列` : '选择表格大小'}</p>
        </div>
      )}
    />
  )
}
