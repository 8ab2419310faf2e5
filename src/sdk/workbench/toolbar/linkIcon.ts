import { createIcon } from '../../icons/createIcon'
import { ink, line } from '../../icons/strokes'

/** The editor alone has a button for links. */
export const linkIcon = createIcon(
  line('M8.5 11.5a3 3 0 0 0 4.3 0l3-3a3 3 0 0 0-4.3-4.3L10.3 5.4', ink, 1.5) +
    line('M11.5 8.5a3 3 0 0 0-4.3 0l-3 3a3 3 0 0 0 4.3 4.3l1.2-1.2', '#4BA2F9', 1.5),
  { width: 20 },
)
