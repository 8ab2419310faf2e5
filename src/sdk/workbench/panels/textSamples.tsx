import { textEffectUtil, type ArtTextKey } from '../../text-layer/effects/TextEffectUtil'
import { ReflectionType, ShadowType, textShadowPresets } from '../../text-layer/effects/textShadowPresets'
import { richTextSaveInfoCreator } from '../../text-layer/richTextSaveInfoCreator'
import { RichTextView } from '../../text-layer/RichTextView'
import { toStoredEffect } from '../../text-layer/textEffectRecords'
import type { EffectArgsCollection } from '../../text-engine/values/textEffects'

const sampleText = richTextSaveInfoCreator({ text: '文', fontSize: 28, foreground: '#4E5969' })

/** A letter as the text engine draws it with these effects. */
function TextSample({ effects }: { effects: EffectArgsCollection }) {
  const [line] = sampleText.textLines
  const [run] = line.textRuns
  const textEffects = effects.ToEffectSaveInfoList().map(toStoredEffect)
  const richText = { ...sampleText, textLines: [{ ...line, textRuns: [{ ...run, textEffects }] }] }
  return <RichTextView richText={richText} width={30} height={40} />
}

const artNames: Record<ArtTextKey, string> = {
  blueShadow0: '浅蓝，阴影',
  blueShadow1: '深蓝，阴影',
  blackShadow: '黑色，阴影',
  orangeFrame: '橙色描边',
  greenHalo: '绿色光晕',
  blueHalo: '蓝色光晕',
  greenFill: '绿色纹理',
  orangeFill: '橙色纹理',
  blueFill: '蓝色纹理',
  blackFill: '黑色纹理',
  blueReflection: '蓝色倒影',
  orangeReflection: '橙色倒影',
  yellowGradient: '黄色渐变',
  greenGradient: '绿色渐变',
  greenPerspective: '绿色透视',
  bluePerspective: '蓝色透视',
}

const shadowNames: Record<ShadowType, string> = {
  DropShadowRightDown: '右下',
  DropShadowCenter: '居中',
  DropShadowLeftDown: '左下',
  DropShadowDown: '下方',
  PerspectiveLeftUp: '透视，左上',
  PerspectiveRightUp: '透视，右上',
  PerspectiveDown: '透视，下方',
  PerspectiveLeftDown: '透视，左下',
  PerspectiveRightDown: '透视，右下',
}

const reflectionNames: Record<ReflectionType, string> = {
  Reflection0Pt: '部分倒影，紧贴',
  Reflection0PtHalf: '半个倒影，紧贴',
  Reflection0PtAll: '完整倒影，紧贴',
  Reflection4Pt: '部分倒影，分开',
  Reflection4PtHalf: '半个倒影，分开',
  Reflection4PtAll: '完整倒影，分开',
}

export const artSamples = (Object.keys(artNames) as ArtTextKey[]).map((artKey) => ({
  name: artNames[artKey],
  picture: <TextSample effects={textEffectUtil.GetDefaultEffect(artKey)} />,
  format: { artKey },
}))

export const shadowSamples = Object.values(ShadowType).map((shadowType) => ({
  name: shadowNames[shadowType],
  picture: (
    <TextSample
      effects={textEffectUtil.GenerateShadowEffect(textShadowPresets.getTextEffectArgsFromShadowType(shadowType)!)}
    />
  ),
  format: { shadowType },
}))

export const reflectionSamples = Object.values(ReflectionType).map((reflectionType) => ({
  name: reflectionNames[reflectionType],
  picture: (
    <TextSample
      effects={textEffectUtil.GenerateShadowEffect(
        textShadowPresets.getTextEffectArgsFromReflectionType(reflectionType)!,
      )}
    />
  ),
  format: { reflectionType },
}))
