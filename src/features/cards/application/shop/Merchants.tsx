import { useState } from 'react';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { SearchField } from '@/ui-kit/SearchField/SearchField';
import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';

/** First letter of a merchant's name, in place of a logo. */
export const MerchantBadge = ({ name }: { readonly name: string }) => (
  <span
    role="img"
    aria-label={name}
    className="grid size-9 shrink-0 place-items-center rounded-full bg-fill-strong font-bold text-14"
  >
    {[...name.trim()][0]?.toUpperCase()}
  </span>
);

/** All merchants that accept a card, with a search field. */
export function MerchantList({ names }: { readonly names: readonly string[] }) {
  const [query, setQuery] = useState('');
  const matches = names.filter((name) => name.toLowerCase().includes(query.toLowerCase()));
  return (
    <>
      <div className="sticky top-0 z-1 bg-surface pb-2">
        <SearchField value={query} onChange={setQuery} />
      </div>
      {matches.length === 0 && <EmptyState compact />}
      <VirtualList
        items={matches}
        idOf={(name) => name}
        rowHeight={56}
        renderItem={(name) => (
          <div className="flex h-14 items-center gap-4 border-line border-b-[0.5px] text-14">
            <MerchantBadge name={name} />
            <span className="min-w-0 flex-1 truncate">{name}</span>
          </div>
        )}
      />
    </>
  );
}
