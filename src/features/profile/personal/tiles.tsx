import { type LucideIcon, SquarePen } from 'lucide-react';
import type { ReactNode } from 'react';
import type { QuickEntry } from '@/data/quickEntries';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { repeat, Skeleton, SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import { EntryIcon, openEntry } from '@/views/quickEntries';

const GRID = 'grid grid-cols-4 gap-x-1 gap-y-2';

interface TileProps {
  readonly icon: ReactNode;
  readonly label: string;
  readonly onClick: () => void;
}

const Tile = ({ icon, label, onClick }: TileProps) => (
  <PressableSurface
    onClick={onClick}
    className="flex min-h-15 min-w-0 flex-col items-center gap-1.5 rounded-lg py-2"
  >
    {icon}
    <ShrinkText wraps min={8} className="text-center text-11">
      {label}
    </ShrinkText>
  </PressableSurface>
);

interface EntryGridProps {
  readonly entries: readonly QuickEntry[];
  /** Whether to add a last tile that opens the page for editing the shortcuts. */
  readonly canEdit?: boolean;
}

export function EntryGrid({ entries, canEdit = false }: EntryGridProps) {
  const t = useText();
  return (
    <div className={GRID}>
      {entries.map((entry) => (
        <Tile
          key={entry.id}
          icon={<EntryIcon prefersImage entry={entry} />}
          label={entry.title}
          onClick={() => openEntry(entry)}
        />
      ))}
      {canEdit && (
        <Tile
          icon={<Icon icon={SquarePen} size={24} />}
          label={t('common_edit')}
          onClick={() => push('/quickEntryEdit')}
        />
      )}
    </div>
  );
}

export interface Service {
  readonly icon: LucideIcon;
  readonly label: string;
  readonly open: () => unknown;
}

export function ServiceGrid({ services }: { readonly services: readonly Service[] }) {
  const t = useText();
  return (
    <div className={GRID}>
      {services.map(({ icon, label, open }) => (
        <Tile key={label} icon={<Icon icon={icon} size={24} />} label={t(label)} onClick={open} />
      ))}
    </div>
  );
}

export const EntrySkeleton = () => (
  <Skeleton className={GRID}>
    {repeat(
      7,
      <span className="flex min-h-15 flex-col items-center gap-2 py-2">
        <SkeletonBlock className="size-6 rounded-full" />
        <SkeletonBlock className="h-3 w-11" />
      </span>,
    )}
  </Skeleton>
);
