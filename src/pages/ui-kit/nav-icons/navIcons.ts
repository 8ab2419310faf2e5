/*
 * Builds a table of pictures once, when the module loads, with a plain and an active one for each
 * name. Its keys look like file paths, and whoever reads it puts them together as strings, so a
 * change of their form must be made on both sides.
 */
import { phosphorPaths } from '../icons/phosphorPaths'
import { phosphorPicture } from '../icons/phosphorPicture'

export type NavIconName = 'course' | 'home' | 'learn' | 'more' | 'preparing' | 'teaching' | 'user'

const drawings: Record<NavIconName, { regular: string; fill?: string }> = {
  course: phosphorPaths['presentation-chart'],
  home: phosphorPaths.house,
  learn: phosphorPaths['graduation-cap'],
  more: phosphorPaths['caret-down'],
  preparing: phosphorPaths.cloud,
  teaching: phosphorPaths['chalkboard-teacher'],
  user: phosphorPaths.user,
}

/** The pictures of the navigation: "./home.png", and "./home_active.png" for the page that is open. */
export const navIcons: Record<string, string> = Object.fromEntries(
  Object.entries(drawings).flatMap(([name, { regular, fill }]) => [
    [`./${name}.png`, phosphorPicture(regular, '#4E5969')],
    [`./${name}_active.png`, phosphorPicture(fill ?? regular, '#1764E0')],
  ]),
)
