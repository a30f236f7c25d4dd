import { Minus, Plus } from 'lucide-react';
import type { ReactNode } from 'react';
import type { QuickEntry } from '@/data/quickEntries';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { EntryIcon } from '@/views/quickEntries';

export const ENTRY_GRID_CLASSES = 'grid grid-cols-4 gap-x-3 gap-y-4';

interface EntryGridProps {
  readonly entries: readonly QuickEntry[];
  readonly children: (entry: QuickEntry) => ReactNode;
}

export const EntryGrid = ({ entries, children: cell }: EntryGridProps) => (
  <ul className={ENTRY_GRID_CLASSES}>
    {entries.map((entry) => (
      <li key={`${entry.id}_${entry.title}`}>{cell(entry)}</li>
    ))}
  </ul>
);

interface EntryCellProps {
  readonly entry: QuickEntry;
  /** Whether to show a plus badge, because a tap adds the shortcut instead of opening it. */
  readonly isOffered?: boolean;
  readonly isDimmed?: boolean;
  readonly onClick?: (() => void) | undefined;
}

const CELL = 'flex min-h-14 w-full flex-col items-center gap-1.5 pt-1';

export function EntryCell({ entry, isOffered = false, isDimmed = false, onClick }: EntryCellProps) {
  const t = useText();
  return (
    <PressableSurface
      onClick={onClick}
      disabled={!onClick}
      aria-label={isOffered ? t('home_addEntry', { name: entry.title }) : undefined}
      className={`rounded-lg ${CELL} ${isDimmed ? 'opacity-35' : ''}`}
    >
      <EntryIconAndTitle entry={entry}>
        {isOffered && (
          <span className={`bg-accent text-on-strong ${BADGE}`}>
            <Icon icon={Plus} size={12} />
          </span>
        )}
      </EntryIconAndTitle>
    </PressableSurface>
  );
}

interface ChosenCellProps {
  readonly entry: QuickEntry;
  readonly onRemove: () => void;
}

/**
 * A chosen shortcut. Not a button, because it can be dragged: only its minus badge can be tapped.
 */
export function ChosenCell({ entry, onRemove }: ChosenCellProps) {
  const t = useText();
  return (
    <div className={CELL}>
      <EntryIconAndTitle entry={entry}>
        <PressableSurface
          aria-label={t('home_removeEntry', { name: entry.title })}
          onClick={onRemove}
          className={`touch-target bg-fill-strong text-primary ${BADGE}`}
        >
          <Icon icon={Minus} size={12} />
        </PressableSurface>
      </EntryIconAndTitle>
    </div>
  );
}

const BADGE = 'absolute -end-3 -top-1.5 grid size-4 place-items-center rounded-full';

interface EntryIconAndTitleProps {
  readonly entry: QuickEntry;
  /** Badge at the corner of the icon. */
  readonly children: ReactNode;
}

const EntryIconAndTitle = ({ entry, children }: EntryIconAndTitleProps) => (
  <>
    <span className="relative">
      <EntryIcon prefersImage entry={entry} />
      {children}
    </span>
    <ShrinkText wraps min={8} className="text-center text-11">
      {entry.title}
    </ShrinkText>
  </>
);
