import { RotateCcw } from 'lucide-react';
import type { QuickEntry } from '@/data/quickEntries';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { MotionList } from '@/ui-kit/MotionList/MotionList';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ChosenCell, ENTRY_GRID_CLASSES } from '../EntryCell';

/** A chosen shortcut, an empty slot, or the button that restores the default selection. */
type Slot = QuickEntry | `free_${number}` | 'reset';

interface ChosenEntriesBoxProps {
  readonly entries: readonly QuickEntry[];
  readonly maxEntries: number;
  readonly onChange: (ids: readonly number[]) => void;
  readonly onReset: () => void;
}

const SLOT_FRAME = 'mx-auto mt-1 grid size-8 place-items-center rounded-lg border';

/** The chosen shortcuts. The user can drag them into another order, or remove them. */
export function ChosenEntriesBox({
  entries,
  maxEntries,
  onChange,
  onReset,
}: ChosenEntriesBoxProps) {
  const t = useText();
  const ids = entries.map(({ id }) => id);
  const freeSlots = Array.from(
    { length: Math.max(0, maxEntries - ids.length) },
    (_, index): Slot => `free_${index}`,
  );
  const move = (from: number, to: number) => {
    const moved = ids[from];
    if (moved !== undefined) onChange(ids.toSpliced(from, 1).toSpliced(to, 0, moved));
  };
  const renderSlot = (slot: Slot) => {
    if (slot === 'reset') {
      return (
        <PressableSurface
          aria-label={t('common_reset')}
          onClick={onReset}
          className={`touch-target ${SLOT_FRAME}`}
        >
          <Icon icon={RotateCcw} size={18} />
        </PressableSurface>
      );
    }
    if (typeof slot === 'string') return <span className={`${SLOT_FRAME} border-dashed`} />;
    return (
      <ChosenCell entry={slot} onRemove={() => onChange(ids.filter((id) => id !== slot.id))} />
    );
  };
  return (
    <div className="mx-4 rounded-xl border p-3">
      <p className="mb-3 text-11 text-tertiary">{t('home_quickEntryDragHint')}</p>
      <MotionList<Slot>
        items={[...entries, ...freeSlots, 'reset']}
        idOf={(slot) => (typeof slot === 'string' ? slot : slot.id)}
        renderItem={renderSlot}
        isLocked={(slot) => typeof slot === 'string'}
        onMove={move}
        grip="press"
        // Hides removed shortcuts (`inert`) immediately instead of fading them out. An empty slot
        // replaces each of them, so there would briefly be too many cells, and the content below
        // would jump.
        className={`${ENTRY_GRID_CLASSES} *:inert:hidden`}
      />
    </div>
  );
}
