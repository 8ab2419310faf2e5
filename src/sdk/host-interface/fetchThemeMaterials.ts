import { coursewareRequest } from '../courseware/requests/coursewareRequest'
import type { SlideTheme } from '../kernel/ids/IStageService'

/** Addresses of a theme's pictures by their class: `coverPage` for the first slide, `contentPage` for the others. */
export type ThemeMaterials = NonNullable<SlideTheme['themeMaterials']>

interface MaterialDetail {
  photoList?: { classify: keyof ThemeMaterials; url: string }[]
}

/** Asks the server of the page itself, whatever the courseware service's address is. */
export async function fetchThemeMaterials(materialId: number): Promise<ThemeMaterials> {
  const { data } = await coursewareRequest<MaterialDetail>({
    method: 'GET',
    url: `${location.origin}/orvu/api/v1/material/detail`,
    params: { materialId },
  })
  if (!Array.isArray(data?.photoList)) throw new Error(`The server knows no pictures of the theme ${materialId}.`)
  return Object.fromEntries(data.photoList.map(({ classify, url }) => [classify, url]))
}
