import { Switch } from 'antd'
import { BoardMode, BoardPenColor, BoardPenWeight } from '@pages/classroom'
import { GlobalStore } from '@pages/stores/global'
import { getBoardController, type PenSettings } from '../controller'
import { ClearBar } from './ClearBar'
import styles from './Menu.module.css'

const colorNames: Record<BoardPenColor, string> = {
  [BoardPenColor.RED]: '红色',
  [BoardPenColor.ORANGE]: '橙色',
  [BoardPenColor.YELLOW]: '黄色',
  [BoardPenColor.GREEN]: '绿色',
  [BoardPenColor.SKY_BLUE]: '天蓝色',
  [BoardPenColor.BLUE]: '蓝色',
  [BoardPenColor.PURPLE]: '紫色',
  [BoardPenColor.WHITE]: '白色',
  [BoardPenColor.BLACK]: '黑色',
}

const weights = [
  { weight: BoardPenWeight.MIN, name: '细' },
  { weight: BoardPenWeight.MED, name: '中' },
  { weight: BoardPenWeight.MAX, name: '粗' },
]

const change = (pen: Partial<PenSettings>) => void getBoardController().updatePenConfig(pen)

/** The menu of the current tool, above the tools. */
export function Menu() {
  const board = GlobalStore((state) => state.getCurrentBoardConfig())
  if (!board?.showMenu) return null
  if (board.mode === BoardMode.PEN) return <PenMenu {...board} />
  return board.mode === BoardMode.ERASER ? <ClearBar /> : null
}

function PenMenu({ penColor, penWeight, ocr }: PenSettings) {
  return (
    <div className={styles.menu}>
      <div className={styles.choices}>
        {weights.map(({ weight, name }) => (
          <button
            key={weight}
            className={styles.weight}
            title={name}
            aria-pressed={weight === penWeight}
            onClick={() => change({ penWeight: weight })}
          >
            <svg viewBox="0 0 32 32" width={32} height={32} fill="none" stroke={penColor} aria-hidden>
              <path d="M8 20 Q16 8 24 14" strokeWidth={weight} strokeLinecap="round" />
            </svg>
          </button>
        ))}
        <i className={styles.divider} />
        {Object.values(BoardPenColor).map((color) => (
          <button
            key={color}
            className={styles.color}
            style={{ background: color }}
            title={colorNames[color]}
            aria-pressed={color === penColor}
            onClick={() => change({ penColor: color })}
          />
        ))}
      </div>
      {GLOBAL_VARS.platform !== 'linux' && (
        <label className={styles.footer}>
          书写识别
          <Switch size="small" checked={ocr} onChange={(isOn) => change({ ocr: isOn })} />
        </label>
      )}
    </div>
  )
}
