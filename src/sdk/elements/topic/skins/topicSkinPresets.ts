/*
 * Builds the list of skins that can be chosen for a map, and turns a chosen one into the form that
 * maps hold. `filled` and `bare` spread a few colours over the fields of a skin, and `preset` adds
 * the picture keys. Colours stay CSS strings until `topicSkinOf` makes brushes of them.
 */
import type { AssetKey } from '../../../assets/AssetKey'
import { colorBrushCreator, type ColorBrush } from '../../../model/brushes'
import { MindType, skinColors, SkinType, type SkinColor, type TopicSkin } from '../records/topicRecords'

/** Colours as CSS has them. */
export type PresetSkin = Record<SkinColor, string> & {
  /**
   * Stays with the skin in the map, where it tells bare skins from filled ones.
   */
  skinType: SkinType
  /** For the file only. */
  treeForeground?: string
  firstLevelForeground?: string
  highLevelForeground?: string
}

/** A skin to choose, with its picture for each type of map. */
export type TopicSkinPreset = Partial<Record<MindType, AssetKey>> & { skin: PresetSkin }

function preset(pictureName: string, skin: PresetSkin): TopicSkinPreset {
  // The type comes before the picture's name, so Blue for a mind map ends in `mindBlue`.
  const pictureOf = (type: string): AssetKey => `orvu_images_mindMap_mindSkin_${type}${pictureName}`
  return {
    [MindType.BrainMap]: pictureOf('mind'),
    [MindType.Organization]: pictureOf('org'),
    [MindType.Fishbone]: pictureOf('fish'),
    skin,
  }
}

/** Two colours for the root, two for the nodes next to it. */
function filled(
  skinType: SkinType,
  [treeFill, treeStroke, firstLevelNodeFill, firstLevelNodeStroke]: [string, string, string, string],
): PresetSkin {
  // Both branch colours repeat the stroke of the first-level nodes, so changing that stroke
  // recolours the branches too. Deeper nodes are white with a grey border in every filled skin.
  return {
    skinType,
    treeFill,
    treeStroke,
    firstLevelNodeFill,
    firstLevelNodeStroke,
    highLevelNodeFill: 'rgb(255, 255, 255)',
    highLevelNodeStroke: 'rgb(153, 153, 153)',
    firstLevelBranchFill: firstLevelNodeStroke,
    highLevelBranchFill: firstLevelNodeStroke,
  }
}

/** Without boxes. */
function bare(skinType: SkinType): PresetSkin {
  // Alpha 0 and not a missing value, because `PresetSkin` demands a string for each of the eight
  // colours.
  const none = 'rgba(255, 255, 255, 0)'
  const branch = 'rgba(119, 121, 140, 1)'
  const text = 'rgba(70,70,70,1)'
  return {
    skinType,
    treeFill: none,
    treeStroke: none,
    firstLevelNodeFill: none,
    firstLevelNodeStroke: none,
    highLevelNodeFill: none,
    highLevelNodeStroke: none,
    firstLevelBranchFill: branch,
    highLevelBranchFill: branch,
    treeForeground: text,
    firstLevelForeground: text,
    highLevelForeground: text,
  }
}

/** In the order in which they are offered. The first is that of new maps. */
export const topicSkinPresets: TopicSkinPreset[] = [
  preset(
    'Blue',
    filled(SkinType.BlueSkin, ['rgb(177, 206, 255)', 'rgb(105, 142, 217)', 'rgb(229, 238, 255)', 'rgb(149, 170, 216)']),
  ),
  preset(
    'White',
    filled(SkinType.WhiteSkin, [
      'rgb(255, 255, 255)',
      'rgb(153, 153, 153)',
      'rgb(255, 255, 255)',
      'rgb(153, 153, 153)',
    ]),
  ),
  preset(
    'Black',
    filled(SkinType.GraySkin, ['rgb(148, 150, 167)', 'rgb(99, 101, 117)', 'rgb(213, 214, 222)', 'rgb(119, 121, 140)']),
  ),
  preset(
    'Orange',
    filled(SkinType.OrangeSkin, ['rgb(240, 193, 138)', 'rgb(188, 122, 75)', 'rgb(249, 233, 199)', 'rgb(209, 153, 64)']),
  ),
  preset(
    'Purple',
    filled(SkinType.PurpleSkin, [
      'rgb(204, 194, 233)',
      'rgb(128, 96, 189)',
      'rgb(229, 225, 251)',
      'rgb(169, 143, 224)',
    ]),
  ),
  preset(
    'Red',
    filled(SkinType.RedSkin, ['rgb(244, 184, 178)', 'rgb(196, 90, 92)', 'rgb(253, 233, 234)', 'rgb(228, 158, 150)']),
  ),
  // Organisation charts have no underlines.
  { ...preset('Underline', bare(SkinType.UnderlineSkin)), [MindType.Organization]: undefined },
  preset('Transform', bare(SkinType.TransparentSkin)),
]

/** The skin as maps hold it. */
export function topicSkinOf(
  skin: PresetSkin,
  type: TopicSkin['_type'] = 'Skin',
): TopicSkin & Record<SkinColor, ColorBrush> {
  // Goes through `skinColors`, so a colour added there gets its brush here without further change.
  const brushes = Object.fromEntries(skinColors.map((color) => [color, colorBrushCreator(skin[color])]))
  // The order matters: the brushes must follow `skin` to replace its strings of the same names,
  // and `_type` comes last. The foregrounds aren't in `skinColors` and stay strings.
  return { ...skin, ...(brushes as Record<SkinColor, ColorBrush>), _type: type }
}
