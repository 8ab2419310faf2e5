/*
 * Shows the pictures, sounds and videos among a node's contents as rows that can be previewed,
 * renamed and deleted. The edit buttons are left out in a copy and during play. Renaming swaps a
 * row's name for an input, and the input's blur is what saves. Rename and delete both rebuild the
 * whole contents list and hand it to the topic controller, so contents of other kinds keep their
 * place.
 */
import { useState, type KeyboardEvent, type MouseEvent } from 'react'
import type { AssetKey } from '../../../../assets/AssetKey'
import { sdkAssets } from '../../../../assets/sdkAssets'
import type { SaveRecord } from '../../../../kernel/base/SaveRecord'
import { useIsCopy } from '../../../../core/element-view/useIsCopy'
import { nodeMediaTypes, type NodeContent } from '../../records/topicRecords'
import type { TopicController } from '../../TopicController'
import { renameMedium, shownMediaName } from './mediaName'
import './NodeMediaList.css'

interface NodeMediaListProps {
  topic: TopicController
  node: Pick<NodeContent, 'nodeId' | 'contents'>
}

/** The media of a node below its text. A click on a name shows them, from that one on. */
export function NodeMediaList({ topic, node: { nodeId, contents } }: NodeMediaListProps) {
  const isCopy = useIsCopy()
  const [renamedId, setRenamedId] = useState<string>()
  const media = contents.filter(({ _type = '' }) => nodeMediaTypes.includes(_type))

  // Without a replacement the medium drops out, which is how deleting works. The medium is matched
  // by object identity, so it must come from the current `contents`.
  const replace = (medium: SaveRecord, ...by: SaveRecord[]) =>
    topic.setMediaName(
      nodeId,
      contents.flatMap((other) => (other === medium ? by : other)),
    )
  // An empty or unchanged name closes the input without a call to the controller. Otherwise the
  // ending is kept: 'cat' for 'a.b.png' is stored as 'cat.png'.
  const rename = (medium: SaveRecord, name: string) => {
    setRenamedId(undefined)
    if (name && name !== shownMediaName(medium)) replace(medium, renameMedium(medium, name))
  }
  // `index` counts within `media`, so the preview gets that filtered list too, not `contents`.
  return media.map((medium, index) => (
    <div key={medium.id} className="topic-media" onDoubleClick={stop}>
      <img src={sdkAssets[icons[medium._type!]]} alt="" />
      {medium.id === renamedId ? (
        <MediaNameInput
          name={shownMediaName(medium)}
          // Whoever saves only takes the focus away for a moment, to get what stands here.
          onStart={() => setRenamedId(medium.id)}
          onEnd={(name) => rename(medium, name)}
        />
      ) : (
        <span className="topic-media-name" onClick={() => topic.previewContent(media, index)}>
          {shownMediaName(medium)}
        </span>
      )}
      {!isCopy && !topic.isPlay() && medium.id !== renamedId && (
        <>
          <MediaButton icon="ic_edit" label="重命名" onClick={() => setRenamedId(medium.id)} />
          <MediaButton icon="ic_delete" label="删除" onClick={() => replace(medium)} />
        </>
      )}
    </div>
  ))
}

/**
 * Keyed by `_type`; a type listed in `nodeMediaTypes` needs an entry here, or its image has no
 * source.
 */
const icons: Record<string, AssetKey> = {
  Picture: 'orvu_images_mindMap_ic_image',
  Audio: 'orvu_images_mindMap_ic_voice',
  Video: 'orvu_images_mindMap_ic_video',
}

const stop = (event: MouseEvent | KeyboardEvent) => event.stopPropagation()

interface MediaButtonProps {
  icon: 'ic_edit' | 'ic_delete'
  label: string
  onClick(): void
}

function MediaButton({ icon, label, onClick }: MediaButtonProps) {
  return (
    <button type="button" aria-label={label} onClick={onClick}>
      <img src={sdkAssets[`orvu_images_mindMap_${icon}`]} alt="" />
    </button>
  )
}

/** Enter or a press beside it ends the change. */
function MediaNameInput({ name, onStart, onEnd }: { name: string; onStart(): void; onEnd(name: string): void }) {
  return (
    <>
      <input
        className="topic-media-name"
        aria-label="名称"
        autoFocus
        onMouseDownCapture={stop}
        defaultValue={name}
        onFocus={onStart}
        onBlur={({ target }) => onEnd(target.value)}
        onDoubleClick={({ currentTarget }) => currentTarget.select()}
        onKeyDown={(event) => {
          // Keys typed into the name must not reach the key handlers of the elements around it.
          event.stopPropagation()
          // Enter only takes the focus away, so that saving has the one path through `onBlur`.
          // While an input method is composing, Enter confirms its text and must not end the
          // renaming.
          if (event.key === 'Enter' && !event.nativeEvent.isComposing) event.currentTarget.blur()
        }}
      />
      <img src={sdkAssets.orvu_images_mindMap_ic_edit_finish} alt="完成" />
    </>
  )
}
