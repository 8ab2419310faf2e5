/*
 * Draws the head of a poem page: title and author as buttons, each with an introduction that can
 * be unfolded. `TitleGroup` maps the fields of the model onto two `Title` components and sends
 * their toggles and edits to `ctrlElement`. `Title` decides whether the open introduction is a
 * field to type in or plain paragraphs with a link.
 */
import { useService } from '../../../../kernel/di/useService'
import { II18ner } from '../../../../kernel/ids/II18ner'
import { os } from '../../../../kernel/utils/os'
import { openWebPage } from '../../../../kernel/utils/openWebPage'
import type { ClassicalWorkElementModel } from '../PoemPageModel'
import { IntroductionEditor } from './IntroductionEditor'
import { useCanEditTexts } from './useCanEditTexts'

/** The title and the author. A click on either unfolds an introduction. */
export function TitleGroup({ model }: { model: ClassicalWorkElementModel }) {
  const { ctrlElement, data } = model
  // Without a theme brush the colour is undefined, and the header inherits one.
  const color = data.getIn('themeBrush')?.color
  return (
    <header style={{ color }}>
      <Title
        className="title"
        name={data.getIn('title')}
        isOpen={data.getIn('isTitleIntroductionShow')}
        isEditing={data.getIn('isEditing')}
        introduction={() => data.getIn('worksIntroduction') ?? ''}
        wiki={data.getIn('wiki')}
        wikiText="poetry:shici_wiki"
        menuId={`poetry-title-context-menu-${model.id}-title`}
        onToggle={() => ctrlElement.titleToggle()}
        onChange={(text) => ctrlElement.updateIntroduction('worksIntroduction', text)}
      />
      <Title
        className="author"
        name={data.getIn('author')}
        isOpen={data.getIn('isAnthorIntroductionShow')}
        isEditing={data.getIn('isEditing')}
        introduction={() => data.getIn('authorIntroduction') ?? ''}
        wiki={data.getIn('authorWiki')}
        wikiText="poetry:author_wiki"
        menuId={`poetry-title-context-menu-${model.id}-author`}
        onToggle={() => ctrlElement.authorToggle()}
        onChange={(text) => ctrlElement.updateIntroduction('authorIntroduction', text)}
      />
    </header>
  )
}

interface TitleProps {
  className: string
  name: string
  isOpen: boolean
  isEditing: boolean
  /** As it is now, and not when the page was last drawn. */
  introduction(): string
  /** Address in an encyclopaedia, and the key of the link's text. */
  wiki: string
  /**
   * Includes the namespace, as in `poetry:shici_wiki`.
   */
  wikiText: string
  /**
   * Must differ between title and author and between pages, because the context menu of each field
   * is registered under it.
   */
  menuId: string
  onToggle(): void
  onChange(introduction: string): void
}

/**
 * `on` gathers what is left of the props, `onToggle` and `onChange`.
 */
function Title({ className, name, isOpen, isEditing, introduction, wiki, wikiText, menuId, ...on }: TitleProps) {
  // `isEditing` belongs to the page, this to the place where it is drawn. Both must hold for the
  // field to appear, so a thumbnail of a page being edited still shows paragraphs.
  const canEdit = useCanEditTexts()
  const texts = useService(II18ner)
  // A closed introduction isn't mounted at all, so closing it also unregisters the field's context
  // menu. For reading, the text is split at line feeds and blank lines are dropped: `a&#xD;\n\nb`
  // gives the two paragraphs `a` and `b`. The link is left out when its address is empty.
  return (
    <div className={className}>
      <button type="button" className="name" aria-expanded={isOpen} data-orvu-cursor="pointer" onClick={on.onToggle}>
        {name}
      </button>
      {isOpen && (
        <div className="introduction">
          {isEditing && canEdit ? (
            <IntroductionEditor read={introduction} menuId={menuId} onChange={on.onChange} />
          ) : (
            <>
              {paragraphsOf(introduction()).map((paragraph, index) => (
                <p key={index}>{paragraph}</p>
              ))}
              {wiki && (
                <button type="button" data-orvu-cursor="pointer" onClick={() => !os.isMobile && openWebPage(wiki)}>
                  {texts.formatMessage(wikiText)}
                </button>
              )}
            </>
          )}
        </div>
      )}
    </div>
  )
}

/** Files of other programs spell carriage returns out. */
const paragraphsOf = (introduction: string) =>
  introduction
    .replaceAll(/&#xD;?/g, '')
    .split('\n')
    .filter(Boolean)
