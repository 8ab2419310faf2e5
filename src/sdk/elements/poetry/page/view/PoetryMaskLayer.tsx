import { useService } from '../../../../kernel/di/useService'
import { IConfigService } from '../../../../kernel/ids/IConfigService'

interface PoetryMaskLayerProps {
  /** Path data, one for each mask. */
  outlines: string[]
  onUncover(index: number): void
}

/** Frames the hidden words. In a lesson a click shows them; whoever edits the page selects them as if they were there. */
export function PoetryMaskLayer({ outlines, onUncover }: PoetryMaskLayerProps) {
  const isPlaying = !useService(IConfigService).isEditMode()
  if (outlines.length === 0) return null
  return (
    <svg className="masks">
      {outlines.map((outline, index) => (
        <path
          key={index}
          d={outline}
          data-orvu-cursor="pointer"
          pointerEvents={isPlaying ? 'all' : 'none'}
          onClick={() => onUncover(index)}
        />
      ))}
    </svg>
  )
}
