import { Plus, X } from 'lucide-react';
import { useText } from '@/texts';
import { Icon } from '../Icon';
import { PressableSurface } from '../PressableSurface/PressableSurface';

interface PhotoTilesProps {
  /** URLs of the photos. Each must be unique. */
  photos: readonly string[];
  /** Maximum number of photos. */
  maxPhotos: number;
  /** Name of the button that adds a photo. */
  addLabel: string;
  onAdd: () => void;
  onRemove: (photo: string) => void;
}

/** Photos for a form, with a button to add another one. */
export function PhotoTiles({ photos, maxPhotos, addLabel, onAdd, onRemove }: PhotoTilesProps) {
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
      {photos.length < maxPhotos && (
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
