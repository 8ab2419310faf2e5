/*
 * Lays out children in a flex box, each in a wrapper of its own, with an optional separator
 * between them. The children are first flattened to one list, in which absent ones keep their
 * index but draw nothing. The last present index tells where separators end, and goes into the
 * context together with the gaps in pixels.
 */
import {
  createContext,
  Fragment,
  isValidElement,
  type CSSProperties,
  type HTMLAttributes,
  type ReactElement,
  type ReactNode,
} from 'react'
import { joinClasses } from '../joinClasses'
import styles from './Space.module.css'

const gaps = { small: 8, middle: 16, large: 24 }
type Gap = keyof typeof gaps | number

export interface SpaceProps extends HTMLAttributes<HTMLDivElement> {
  /** Pixels or a named gap; a pair is [horizontal, vertical]. */
  size?: Gap | [horizontal: Gap, vertical: Gap]
  direction?: 'horizontal' | 'vertical'
  align?: 'start' | 'end' | 'center' | 'baseline'
  wrap?: boolean
  /** Stands between two items. */
  split?: ReactNode
  rootClassName?: string
}

export const SpaceContext = createContext({ latestIndex: 0, horizontalSize: 0, verticalSize: 0 })

/**
 * "middle" gives 16, and a number stands for itself.
 */
const inPixels = (gap: Gap) => (typeof gap === 'number' ? gap : gaps[gap])
/**
 * Zero and the empty string aren't absent: they get a wrapper and count for the separators.
 */
const isAbsent = (child: ReactNode) => child === null || child === undefined || typeof child === 'boolean'

/** Opens lists and fragments. Absent children stay, so that the others keep their places and keys. */
function flatten(children: ReactNode): ReactNode[] {
  if (Array.isArray(children)) return children.flatMap(flatten)
  // Only fragments written directly among the children are opened; a component that returns one
  // counts as a single item.
  if (isValidElement(children) && children.type === Fragment) {
    return flatten((children as ReactElement<{ children?: ReactNode }>).props.children)
  }
  return [children]
}

/** Lays its children out with fixed gaps. */
export function Space(props: SpaceProps) {
  const {
    size = 'small',
    direction = 'horizontal',
    wrap,
    split,
    className,
    rootClassName,
    style,
    children,
    ...rest
  } = props
  // `align` is taken out here so that it doesn't reach the div as an attribute. A vertical space
  // has no default and leaves the alignment to the styles.
  const { align = direction === 'horizontal' ? 'center' : undefined, ...attributes } = rest
  const [horizontal, vertical] = Array.isArray(size) ? size : [size, size]
  const horizontalSize = inPixels(horizontal)
  const verticalSize = inPixels(vertical)
  const items = flatten(children)
  // For [a, null, b, null] this is 2: a separator follows a, but none follows b, although the list
  // goes on.
  const latestIndex = items.findLastIndex((item) => !isAbsent(item))

  // With nothing to show there is no box either, so no empty element takes up a gap in an outer
  // layout.
  if (latestIndex < 0) return null
  const layout: CSSProperties = {
    flexDirection: direction === 'vertical' ? 'column' : 'row',
    flexWrap: wrap ? 'wrap' : undefined,
    alignItems: align === 'start' || align === 'end' ? `flex-${align}` : align,
    columnGap: horizontalSize,
    rowGap: verticalSize,
  }
  return (
    <div
      {...attributes}
      className={joinClasses(styles.space, className, rootClassName)}
      style={{ ...layout, ...style }}
    >
      <SpaceContext.Provider value={{ latestIndex, horizontalSize, verticalSize }}>
        {items.map((item, index) => {
          if (isAbsent(item)) return null
          // An item without a key goes by its index. As absent children still count, b in [a,
          // null, b] keeps key 2 when the null becomes an element, and so keeps its state.
          const key = (isValidElement(item) && item.key) || index
          return (
            <Fragment key={key}>
              <div className={styles.item}>{item}</div>
              {split && index < latestIndex && <span className={styles.split}>{split}</span>}
            </Fragment>
          )
        })}
      </SpaceContext.Provider>
    </div>
  )
}
