/**
 * The art-text effects of a run, in two forms each: the arguments that the engine works with and the record that is
 * saved. They live in one module because each form makes the other.
 */
import { readBrush, type Brush, type BrushRecord } from './brushes'
import { ArrayEnumerable, List } from './collections'
import { isSameColour } from './colours'
import type { EffectType } from './enums'

export type EffectArgs =
  | FillEffectArgs
  | ReflectionEffectArgs
  | ShadowEffectArgs
  | FrameEffectArgs
  | HaloEffectArgs
  | PerspectiveEffectArgs

export type EffectSaveInfo =
  | FillEffectSaveInfo
  | FrameEffectSaveInfo
  | HaloEffectSaveInfo
  | PerspectiveEffectSaveInfo
  | ReflectionEffectSaveInfo
  | ShadowEffectSaveInfo

/**
 * Effects are drawn in ascending `Priority`, so a fill comes last. `Opacity` is the run's own while it is drawn, and
 * is never saved.
 */
export class FillEffectArgs {
  readonly Type = 'Fill'
  Opacity = 1
  FillBrush?: Brush | null

  get Priority() {
    return 50
  }

  Equals(other?: FillEffectArgs | null): boolean {
    if (!other || this.Opacity !== other.Opacity || !this.FillBrush !== !other.FillBrush) return false
    return !this.FillBrush || this.FillBrush.Equals(other.FillBrush)
  }

  /** The brush is shared with the copy. */
  Clone() {
    return Object.assign(new FillEffectArgs(), this)
  }

  ToSaveInfo() {
    const record = new FillEffectSaveInfo()
    record.fillBrush = this.FillBrush ?? null
    return record
  }
}

export class ReflectionEffectArgs {
  readonly Type = 'Reflection'
  Opacity = 1
  ReflectionOpacity = 1
  /** Share of the text height, 0 to 1. */
  ReflectionDepth!: number
  /** Px. */
  ReflectionDistance!: number

  get Priority() {
    return 10
  }

  Equals(other?: ReflectionEffectArgs | null): boolean {
    return (
      !!other &&
      this.Opacity === other.Opacity &&
      this.ReflectionOpacity === other.ReflectionOpacity &&
      this.ReflectionDistance === other.ReflectionDistance &&
      this.ReflectionDepth === other.ReflectionDepth
    )
  }

  Clone() {
    return Object.assign(new ReflectionEffectArgs(), this)
  }

  ToSaveInfo() {
    return new ReflectionEffectSaveInfo({
      depth: this.ReflectionDepth,
      distance: this.ReflectionDistance,
      opacity: this.ReflectionOpacity,
    })
  }
}

export class ShadowEffectArgs {
  readonly Type = 'Shadow'
  Opacity = 1
  /** Degrees. */
  ShadowDirection = 0
  /** Px. */
  ShadowDistance = 0
  ShadowOpacity = 0
  ShadowBlur = 0
  ShadowBrush = ''

  get Priority() {
    return 30
  }

  Equals(other?: ShadowEffectArgs | null): boolean {
    return (
      !!other &&
      this.Opacity === other.Opacity &&
      this.ShadowDirection === other.ShadowDirection &&
      this.ShadowDistance === other.ShadowDistance &&
      this.ShadowOpacity === other.ShadowOpacity &&
      this.ShadowBlur === other.ShadowBlur &&
      isSameColour(this.ShadowBrush, other.ShadowBrush)
    )
  }

  Clone() {
    return Object.assign(new ShadowEffectArgs(), this)
  }

  ToSaveInfo() {
    return new ShadowEffectSaveInfo({
      blur: this.ShadowBlur,
      brush: this.ShadowBrush,
      direction: this.ShadowDirection,
      distance: this.ShadowDistance,
      opacity: this.ShadowOpacity,
    })
  }
}

export class FrameEffectArgs {
  readonly Type = 'Frame'
  Opacity = 1
  FrameOpacity = 1
  FrameBrush = ''
  /** Px. */
  FrameThinkness!: number

  get Priority() {
    return 40
  }

  /** `Opacity` makes no difference here. */
  Equals(other?: FrameEffectArgs | null): boolean {
    return (
      !!other &&
      isSameColour(this.FrameBrush, other.FrameBrush) &&
      this.FrameOpacity === other.FrameOpacity &&
      this.FrameThinkness === other.FrameThinkness
    )
  }

  Clone() {
    return Object.assign(new FrameEffectArgs(), this)
  }

  ToSaveInfo() {
    return new FrameEffectSaveInfo({
      frameThinkness: this.FrameThinkness,
      frameOpacity: this.FrameOpacity,
      frameBrush: this.FrameBrush,
    })
  }
}

export class HaloEffectArgs {
  readonly Type = 'Halo'
  Opacity = 1
  HaloOpacity = 1
  /** Px. */
  HaloWeight!: number
  HaloColor!: string

  get Priority() {
    return 20
  }

  Equals(other?: HaloEffectArgs | null): boolean {
    return (
      !!other &&
      this.Opacity === other.Opacity &&
      this.HaloOpacity === other.HaloOpacity &&
      isSameColour(this.HaloColor, other.HaloColor) &&
      this.HaloWeight === other.HaloWeight
    )
  }

  Clone() {
    return Object.assign(new HaloEffectArgs(), this)
  }

  ToSaveInfo() {
    return new HaloEffectSaveInfo({
      haloColor: this.HaloColor,
      haloOpacity: this.HaloOpacity,
      haloWeight: this.HaloWeight,
    })
  }
}

export class PerspectiveEffectArgs {
  readonly Type = 'Perspective'
  Opacity = 1
  PerspectiveOpacity = 1
  PerspectiveBrush!: string
  /** Degrees of skew. */
  PerspectiveAngle!: number
  /** Px. */
  PerspectiveBlur!: number
  /** Scale factor. */
  PerspectiveDepth!: number

  get Priority() {
    return 1
  }

  Equals(other?: PerspectiveEffectArgs | null): boolean {
    return (
      !!other &&
      this.Opacity === other.Opacity &&
      this.PerspectiveBlur === other.PerspectiveBlur &&
      isSameColour(this.PerspectiveBrush, other.PerspectiveBrush) &&
      this.PerspectiveAngle === other.PerspectiveAngle &&
      this.PerspectiveDepth === other.PerspectiveDepth &&
      this.PerspectiveOpacity === other.PerspectiveOpacity
    )
  }

  Clone() {
    return Object.assign(new PerspectiveEffectArgs(), this)
  }

  ToSaveInfo() {
    return new PerspectiveEffectSaveInfo({
      brush: this.PerspectiveBrush,
      opacity: this.PerspectiveOpacity,
      angle: this.PerspectiveAngle,
      depth: this.PerspectiveDepth,
      blur: this.PerspectiveBlur,
    })
  }
}

/** The effects of one run, at most one of each type. Their order counts when two collections are compared. */
export class EffectArgsCollection extends List<EffectArgs> {
  readonly Data = new List<EffectArgs>()

  Add(effect: EffectArgs) {
    if (!effect) throw new Error()
    if (this.ContainsType(effect.Type)) throw new Error('same effect is exist')
    this.Data.push(effect)
  }

  Clear() {
    this.Data.clear()
  }

  Contains(effect: EffectArgs): boolean {
    return this.Data.contains(effect)
  }

  ContainsType(type: EffectType): boolean {
    return this.Data.any((effect) => effect.Type === type)
  }

  Remove(effect: EffectArgs) {
    this.Data.remove(effect)
  }

  Any(): boolean {
    return this.Data.any()
  }

  Clone(): EffectArgsCollection {
    const copy = new EffectArgsCollection()
    for (const effect of this.Data.asArray()) copy.Data.push(effect.Clone())
    return copy
  }

  Equals(other?: EffectArgsCollection | null): boolean {
    if (!other || this.Data.Count !== other.Data.Count) return false
    const others = other.Data.asArray()
    return this.Data.asArray().every(
      (effect, index) => effect.Type === others[index].Type && effect.Equals(others[index] as never),
    )
  }

  OrderBy<Key>(keySelector: (effect: EffectArgs) => Key) {
    return new ArrayEnumerable(this.Data.asArray()).orderBy(keySelector)
  }

  AsEnumerable(): List<EffectArgs> {
    return this.Data
  }

  ToEffectSaveInfoList(): EffectSaveInfo[] {
    return this.Data.asArray().map((effect) => effect.ToSaveInfo())
  }
}

/**
 * Base of the saved effects. A saved effect is recognised by its keys and their order, so the fields are assigned in
 * exactly the order in which they are written.
 */
export class SaveInfo {
  toString(): string {
    return Object.keys(this).join()
  }
}

type Source<Fields> = { [Field in keyof Fields]?: Fields[Field] | null }

export class FillEffectSaveInfo extends SaveInfo {
  fillBrush: Brush | null
  readonly type: 'Fill'

  constructor(source?: { fillBrush?: BrushRecord | Brush | null }) {
    super()
    this.fillBrush = readBrush(source?.fillBrush as BrushRecord | null)
    this.type = 'Fill'
  }

  ToEffectArgs() {
    const effect = new FillEffectArgs()
    effect.FillBrush = this.fillBrush
    return effect
  }
}

export class FrameEffectSaveInfo extends SaveInfo {
  frameThinkness: number
  frameOpacity: number
  frameBrush: string
  readonly type: 'Frame'

  constructor(source?: Source<Pick<FrameEffectSaveInfo, 'frameThinkness' | 'frameOpacity' | 'frameBrush'>>) {
    super()
    this.frameThinkness = source?.frameThinkness ?? 0
    this.frameOpacity = source?.frameOpacity ?? 0
    this.frameBrush = source?.frameBrush ?? ''
    this.type = 'Frame'
  }

  ToEffectArgs() {
    const effect = new FrameEffectArgs()
    effect.FrameThinkness = this.frameThinkness
    effect.FrameOpacity = this.frameOpacity
    effect.FrameBrush = this.frameBrush
    return effect
  }
}

export class HaloEffectSaveInfo extends SaveInfo {
  haloOpacity: number
  haloWeight: number
  haloColor: string
  readonly type: 'Halo'

  constructor(source?: Source<Pick<HaloEffectSaveInfo, 'haloOpacity' | 'haloWeight' | 'haloColor'>>) {
    super()
    this.haloOpacity = source?.haloOpacity ?? 0
    this.haloWeight = source?.haloWeight ?? 0
    this.haloColor = source?.haloColor ?? ''
    this.type = 'Halo'
  }

  ToEffectArgs() {
    const effect = new HaloEffectArgs()
    effect.HaloOpacity = this.haloOpacity
    effect.HaloWeight = this.haloWeight
    effect.HaloColor = this.haloColor
    return effect
  }
}

export class PerspectiveEffectSaveInfo extends SaveInfo {
  brush: string
  opacity: number
  angle: number
  depth: number
  blur: number
  readonly type: 'Perspective'

  constructor(source?: Source<Pick<PerspectiveEffectSaveInfo, 'brush' | 'opacity' | 'angle' | 'depth' | 'blur'>>) {
    super()
    this.brush = source?.brush ?? ''
    this.opacity = source?.opacity ?? 0
    this.angle = source?.angle ?? 0
    this.depth = source?.depth ?? 0
    this.blur = source?.blur ?? 0
    this.type = 'Perspective'
  }

  ToEffectArgs() {
    const effect = new PerspectiveEffectArgs()
    effect.PerspectiveBrush = this.brush
    effect.PerspectiveOpacity = this.opacity
    effect.PerspectiveAngle = this.angle
    effect.PerspectiveDepth = this.depth
    effect.PerspectiveBlur = this.blur
    return effect
  }
}

export class ReflectionEffectSaveInfo extends SaveInfo {
  depth: number
  distance: number
  opacity: number
  readonly type: 'Reflection'

  constructor(source?: Source<Pick<ReflectionEffectSaveInfo, 'depth' | 'distance' | 'opacity'>>) {
    super()
    this.depth = source?.depth ?? 0
    this.distance = source?.distance ?? 0
    this.opacity = source?.opacity ?? 0
    this.type = 'Reflection'
  }

  ToEffectArgs() {
    const effect = new ReflectionEffectArgs()
    effect.ReflectionDepth = this.depth
    effect.ReflectionDistance = this.distance
    effect.ReflectionOpacity = this.opacity
    return effect
  }
}

export class ShadowEffectSaveInfo extends SaveInfo {
  brush: string
  blur: number
  direction: number
  distance: number
  opacity: number
  readonly type: 'Shadow'

  constructor(source?: Source<Pick<ShadowEffectSaveInfo, 'brush' | 'blur' | 'direction' | 'distance' | 'opacity'>>) {
    super()
    this.brush = source?.brush ?? ''
    this.blur = source?.blur ?? 0
    this.direction = source?.direction ?? 0
    this.distance = source?.distance ?? 0
    this.opacity = source?.opacity ?? 0
    this.type = 'Shadow'
  }

  ToEffectArgs() {
    const effect = new ShadowEffectArgs()
    effect.ShadowBrush = this.brush
    effect.ShadowBlur = this.blur
    effect.ShadowDirection = this.direction
    effect.ShadowDistance = this.distance
    effect.ShadowOpacity = this.opacity
    return effect
  }
}

type EffectSaveInfoClass<Effect extends EffectSaveInfo = EffectSaveInfo> = new (source?: never) => Effect

const saveInfoClasses: { [Type in EffectType]: EffectSaveInfoClass<Extract<EffectSaveInfo, { type: Type }>> } = {
  Fill: FillEffectSaveInfo,
  Frame: FrameEffectSaveInfo,
  Halo: HaloEffectSaveInfo,
  Perspective: PerspectiveEffectSaveInfo,
  Reflection: ReflectionEffectSaveInfo,
  Shadow: ShadowEffectSaveInfo,
}

/** Finds the class of a saved effect by its signature: its keys in their order. */
export class SaveInfoManager {
  private readonly classes = new Map<string, EffectSaveInfoClass>()

  constructor() {
    for (const effectClass of Object.values(saveInfoClasses)) this.Register(effectClass)
  }

  Register(effectClass: EffectSaveInfoClass) {
    this.classes.set(new effectClass().toString(), effectClass)
  }

  getValue(signature: string): EffectSaveInfoClass {
    const effectClass = this.classes.get(signature)
    if (!effectClass) throw new Error(`${signature} is not exit`)
    return effectClass
  }
}
