import { RotateCcw } from 'lucide-react';
import type { QuickEntry } from '@/data/quickEntries';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { MotionList } from '@/ui-kit/MotionList/MotionList';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ChosenCell, ENTRY_GRID_CLASSES } from '../EntryCell';

/** A chosen shortcut, a free place, or the button that restores the default selection. */
type Slot = QuickEntry | `free_${number}` | 'reset';

interface SelectionBoxProps {
  readonly entries: readonly QuickEntry[];
  readonly maxEntries: number;
  readonly onChange: (ids: readonly number[]) => void;
  readonly onReset: () => void;
}

const FREE = 'mx-auto mt-1 grid size-8 place-items-center rounded-lg border';

/** The chosen shortcuts. The user can drag them into another order, or remove them. */
export function ChosenEntriesBox({ entries, maxEntries, onChange, onReset }: SelectionBoxProps) {
  const t = useText();
  const ids = entries.map(({ id }) => id);
  const free = Array.from(
    { length: Math.max(0, maxEntries - ids.length) },
    (_, place): Slot => `free_${place}`,
  );
  const move = (from: number, to: number) => {
    const moved = ids[from];
    if (moved !== undefined) onChange(ids.toSpliced(from, 1).toSpliced(to, 0, moved));
  };
  const slot = (content: Slot) => {
    if (content === 'reset') {
      return (
        <PressableSurface
          aria-label={t('common_reset')}
          onClick={onReset}
          className={`touch-target ${FREE}`}
        >
          <Icon icon={RotateCcw} size={18} />
        </PressableSurface>
      );
    }
    if (typeof content === 'string') return <span className={`${FREE} border-dashed`} />;
    return (
      <ChosenCell
        entry={content}
        onRemove={() => onChange(ids.filter((id) => id !== content.id))}
      />
    );
  };
  return (
    <div className="mx-4 rounded-xl border p-3">
      <p className="mb-3 text-11 text-tertiary">{t('home_quickEntryDragHint')}</p>
      <MotionList<Slot>
        items={[...entries, ...free, 'reset']}
        idOf={(content) => (typeof content === 'string' ? content : content.id)}
        renderItem={slot}
        isLocked={(content) => typeof content === 'string'}
        onMove={move}
        grip="press"
        // Hides removed shortcuts (`inert`) immediately instead of fading them out. A free place
        // replaces each of them, so there would briefly be too many cells, and the content below
        // would jump.
        className={`${ENTRY_GRID_CLASSES} *:inert:hidden`}
      />
    </div>
  );
}
