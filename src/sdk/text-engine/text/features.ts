/** A set of feature names, in the order in which they were included. */
export class Feature {
  readonly FeatureList: string[] = []

  constructor(names: readonly string[] = []) {
    this.Includes(names)
  }

  HasFeature(name: string): boolean {
    return this.FeatureList.includes(name)
  }

  HasFeatures(names: readonly string[]): boolean {
    return names.every((name) => this.HasFeature(name))
  }

  Include(name: string): this {
    return this.Includes([name])
  }

  Includes(names: readonly string[]): this {
    for (const name of names) if (!this.HasFeature(name)) this.FeatureList.push(name)
    return this
  }

  Exclude(name: string): this {
    return this.Excludes([name])
  }

  Excludes(names: readonly string[]): this {
    for (const name of names) if (this.HasFeature(name)) this.FeatureList.splice(this.FeatureList.indexOf(name), 1)
    return this
  }

  Clone(): Feature {
    return new Feature(this.FeatureList)
  }
}

const hyperlink = ['ChangeHyperlink', 'HyperlinkMouseHot'] as const
const edit = ['EditText', 'DragText', 'CaretAnimation', 'Caret', 'Select'] as const

export const Features = {
  /** Links react to the pointer while the text is not being edited. */
  HyperlinkMouseHot: 'HyperlinkMouseHot',
  ChangeHyperlink: 'ChangeHyperlink',
  /** Without it, typing changes nothing and a click on the text raises the click events of links instead. */
  EditText: 'EditText',
  DragText: 'DragText',
  CaretAnimation: 'CaretAnimation',
  Caret: 'Caret',
  Select: 'Select',
  Hyperlink: hyperlink,
  Edit: edit,
  FullFeature: [...hyperlink, ...edit],
} as const

export const FeaturesFactory = {
  get FullFeatures() {
    return new Feature(Features.FullFeature)
  },
}
