import { LayoutGrid } from 'lucide-react';
import type { ReactNode } from 'react';
import { useQuickEntries } from '@/data/quickEntries';
import { push } from '@/navigation';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { EntryIcon, openEntry } from '@/views/quickEntries';
import { RetryNotice } from '../RetryNotice';
import { QuickEntryRowSkeleton } from './QuickEntryRowSkeleton';

/** The user's shortcuts. Signed-in users also get a button that opens all shortcuts. */
export function QuickEntryRow() {
  const t = useText();
  const isSignedIn = useIsSignedIn();
  const { data, error, refetch } = useQuickEntries();
  if (!data) {
    return (
      <div className="mt-6 -mb-2 h-21.5">
        {error ? <RetryNotice onRetry={refetch} /> : <QuickEntryRowSkeleton />}
      </div>
    );
  }
  const { selected, isOnHome } = data;
  if (!isOnHome || (selected.length === 0 && !isSignedIn)) return null;
  return (
    <div className="entry-row mt-6">
      {selected.map((entry) => (
        <EntryTile
          key={entry.id}
          icon={<EntryIcon entry={entry} size={26} />}
          title={entry.title}
          onClick={() => openEntry(entry)}
        />
      ))}
      {isSignedIn && (
        <EntryTile
          icon={<Icon icon={LayoutGrid} size={26} />}
          title={t('common_more')}
          onClick={() => push('/quickEntry')}
        />
      )}
    </div>
  );
}

interface EntryTileProps {
  readonly icon: ReactNode;
  readonly title: string;
  readonly onClick: () => void;
}

const EntryTile = ({ icon, title, onClick }: EntryTileProps) => (
  <PressableSurface onClick={onClick} className="entry-tile rounded-xl">
    <span className="grid size-12 place-items-center rounded-[14px] bg-surface">{icon}</span>
    <ShrinkText
      wraps
      min={8}
      className="mt-1.5 text-center font-medium text-12 max-[359px]:text-11"
    >
      {title}
    </ShrinkText>
  </PressableSurface>
);
