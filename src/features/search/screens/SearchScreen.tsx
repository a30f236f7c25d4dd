/*
 * Shows the search page: recent searches and Discover while the text is blank, otherwise the
 * results for it. SearchScreen owns the typed text; ResultsFor passes it to useSearch, and
 * LoadState hands the response on to be split into groups. A text enters the history when one of
 * its hits has been opened, or when it is chosen from the recent searches.
 */
import { useState } from 'react';
import { usePage } from '@/navigation';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { SearchBar } from '@/ui-kit/SearchField/SearchBar';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { ConnectionNotice } from '@/views/markets';
import { Discover } from '../discover/Discover';
import { RecentSearches } from '../history/RecentSearches';
import { rememberSearch } from '../history/searchHistory';
import { openHit } from '../openHit';
import { SearchResults } from '../results/SearchResults';
import { useSearch } from '../results/useSearch';
import { groupsOf, type Hit } from '../SearchResponse';

const MAX_QUERY_LENGTH = 64;

const closeKeyboard = () => (document.activeElement as HTMLElement | null)?.blur();

/** Searches symbols, earn products, functions of the app, activities and notices. */
export function SearchScreen({ content }: { readonly content: string }) {
  const t = useText();
  const { close } = usePage();
  // Only the first content counts, as later values don't change the state. It is cut here because
  // the maxLength of an input restricts typing, not values set by code.
  const [text, setText] = useState(content.slice(0, MAX_QUERY_LENGTH));
  const repeatSearch = (query: string) => {
    setText(query);
    closeKeyboard();
    rememberSearch(query);
  };
  // Trimmed as in useSearch, which doesn't search for blanks. Clearing the text unmounts
  // ResultsFor, so the next search begins without earlier data.
  const isIdle = text.trim() === '';
  return (
    <PageFrame
      padding="none"
      scroll={isIdle}
      bar={
        <SearchBar
          autoFocus
          maxLength={MAX_QUERY_LENGTH}
          value={text}
          onChange={setText}
          onCancel={() => close()}
        />
      }
    >
      <h1 className="sr-only">{t('common_homeSearch')}</h1>
      {isIdle ? (
        <>
          <RecentSearches onChoose={repeatSearch} />
          <Discover />
        </>
      ) : (
        <ResultsFor text={text} />
      )}
      <ConnectionNotice className="bottom-[max(16px,var(--inset-bottom))]" />
    </PageFrame>
  );
}

function ResultsFor({ text }: { readonly text: string }) {
  const t = useText();
  const isSignedIn = useIsSignedIn();
  const search = useSearch(text);
  const choose = (hit: Hit) => {
    if (openHit(hit)) rememberSearch(text);
  };
  return (
    <LoadState of={search} loading={<RowListSkeleton />}>
      {(response) => {
        // Grouped on each render, so signing in or out changes which functions are listed without
        // another request.
        const groups = groupsOf(response, isSignedIn);
        // A kind that couldn't be searched counts as a group, so this message appears only if no
        // such kind is left to report.
        if (groups.length === 0) {
          return (
            <EmptyState
              text={t('home_searchNothing', { keyword: response.keyword })}
              className="py-16"
            />
          );
        }
        // The key ignores case, as useSearch does when it compares keywords. A retry repeats the
        // whole search, not just the kind that failed.
        return (
          <SearchResults
            key={response.keyword.toLowerCase()}
            groups={groups}
            keyword={response.keyword.trim()}
            onChoose={choose}
            onRetry={() => blockPageWhile(search.refetch())}
          />
        );
      }}
    </LoadState>
  );
}
