import type { ReactNode } from 'react';
import type { QuickEntry } from '@/data/quickEntries';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { EntryGrid } from './EntryCell';

interface FoundEntriesProps {
  readonly entries: readonly QuickEntry[];
  readonly keyword: string;
  readonly children: (entry: QuickEntry) => ReactNode;
}

/** Lists the entries whose title contains `keyword`, which must be lower case (see `keywordOf`). */
export function FoundEntries({ entries, keyword, children }: FoundEntriesProps) {
  const found = entries.filter(({ title }) => title.toLowerCase().includes(keyword));
  if (found.length === 0) return <EmptyState className="py-16" />;
  return (
    <div className="page-scroller min-h-0 flex-1 overflow-y-auto">
      <div className="px-4 pt-3">
        <EntryGrid entries={found}>{children}</EntryGrid>
      </div>
    </div>
  );
}

export const keywordOf = (text: string) => text.trim().toLowerCase();
