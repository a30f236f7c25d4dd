/*
 * Shows the search history as a group of chips, and nothing at all while the history is empty. The
 * list comes from `useRecentSearches`, a tap hands the query to the parent through `onChoose`, and
 * both ways of deleting ask for confirmation before they change the stored history. The component
 * keeps no copy of the list, so a deletion shows once the hook delivers the new history.
 */
import { Search, Trash2, TriangleAlert } from 'lucide-react';
import { useText } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { forgetAllSearches, forgetSearch, useRecentSearches } from './searchHistory';

interface RecentSearchesProps {
  readonly onChoose: (query: string) => void;
}

/** The user's recent searches. A tap repeats a search, a long press removes it. */
export function RecentSearches({ onChoose }: RecentSearchesProps) {
  const t = useText();
  const searches = useRecentSearches();
  // Has to stay below the hooks, which must run in the same order on every render, with or without
  // searches.
  if (searches.length === 0) return null;
  const confirmDeletion = (question: string) =>
    confirm({
      image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
      message: t(question),
      cancelText: t('common_cancel'),
      buttonLayout: 'horizontal',
    });
  // The query can be passed as displayed, because `forgetSearch` normalizes it before comparing.
  // If the user declines, the history stays as it is.
  const forget = async (query: string) => {
    if (await confirmDeletion('home_searchDeleteHistoryConfirm')) forgetSearch(query);
  };
  const forgetAll = async () => {
    if (await confirmDeletion('home_searchClearHistoryConfirm')) forgetAllSearches();
  };
  return (
    <section className="px-4 pt-2 pb-4">
      <div className="flex h-10 items-center">
        <h2 className="flex-1 font-semibold text-16">{t('home_searchRecent')}</h2>
        <IconButton icon={Trash2} label={t('kit_delete')} onClick={forgetAll} className="-me-1.5" />
      </div>
      <div className="flex flex-wrap gap-x-2 gap-y-1">
        {searches.map(({ query, normalizedQuery }) => (
          <PressableSurface
            key={normalizedQuery}
            aria-label={`${t('common_homeSearch')} ${query}`}
            onClick={() => onChoose(query)}
            onLongPress={() => forget(query)}
            className="touch-target my-1 flex h-8 max-w-full items-center gap-1.5 rounded-lg bg-fill px-3 text-12"
          >
            <Icon icon={Search} size={12} className="text-tertiary" />
            <span className="truncate">{query}</span>
          </PressableSurface>
        ))}
      </div>
    </section>
  );
}
