import { Plus, X } from 'lucide-react';
import { useText } from '@/texts';
import { Icon } from '../Icon';
import { PressableSurface } from '../PressableSurface/PressableSurface';

interface PhotoTilesProps {
  /** Their addresses; each photo has one of its own. */
  photos: readonly string[];
  /** With so many there is no place for another one. */
  most: number;
  /** What the place for the next one is called. */
  addLabel: string;
  onAdd: () => void;
  onRemove: (photo: string) => void;
}

/** Photos that go with a form, and a place for the next one. */
export function PhotoTiles({ photos, most, addLabel, onAdd, onRemove }: PhotoTilesProps) {
  const t = useText();
  return (
    <ul className="flex flex-wrap gap-3">
      {photos.map((photo, index) => (
        <li key={photo} className="relative size-16.25">
          <img src={photo} alt="" className="size-full rounded-lg border object-cover" />
          <PressableSurface
            aria-label={t('kit_removePhoto', { number: index + 1 })}
            onClick={() => onRemove(photo)}
            className="touch-target absolute -end-1.5 -top-1.5 grid size-5 place-items-center rounded-full bg-strong text-on-strong"
          >
            <Icon icon={X} size={12} />
          </PressableSurface>
        </li>
      ))}
      {photos.length < most && (
        <li>
          <PressableSurface
            aria-label={addLabel}
            onClick={onAdd}
            className="grid size-16.25 place-items-center rounded-lg border border-line-strong border-dashed text-tertiary"
          >
            <Icon icon={Plus} size={20} />
          </PressableSurface>
        </li>
      )}
    </ul>
  );
}
