/*
 * Renders a search response as tabs, one for all kinds together and one for each entry of
 * HIT_KINDS. SearchResults holds the selected tab, filters the groups for the page being drawn and
 * hands them to ResultGroup, which adds a heading, the rows and any hint about what is missing. On
 * the "all" page the heading of a group switches to the tab of its kind, so ResultGroup serves as
 * a preview there and as the full list on the other tabs. Nothing is fetched here: choices and
 * retries go to the callbacks in the props.
 */
import { useState } from 'react';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { EndArrow } from '@/ui-kit/Icon';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { HIT_KINDS, type Hit, type HitGroup, type HitKind } from '../SearchResponse';
import { HitRow } from './HitRow';

/**
 * Keys of the texts, used both for the tab labels and for the group headings. The Record type
 * makes the compiler reject a HitKind without a title.
 */
const TITLES: Readonly<Record<HitKind, string>> = {
  SPOT: 'market_spot',
  FUTURES: 'market_futures',
  EARN: 'assets_earn',
  FUNCTION: 'home_searchFunction',
  ACTIVITY: 'home_searchActivity',
  NOTICE: 'home_notice',
};

interface SearchResultsProps {
  readonly groups: readonly HitGroup[];
  /** The keyword as the exchange has interpreted it. */
  readonly keyword: string;
  readonly onChoose: (hit: Hit) => void;
  /** Called when the user retries a kind that couldn't be searched. */
  readonly onRetry: () => unknown;
}

type ResultTab = 'all' | HitKind;

/** Shows the first results of each kind on one tab, and all results of a kind on its own tab. */
export function SearchResults({ groups, ...resultProps }: SearchResultsProps) {
  const t = useText();
  // SearchScreen puts a key made from the keyword on this component, so another keyword remounts
  // it and starts on "all" again.
  const [tab, setTab] = useState<ResultTab>('all');
  // Built from HIT_KINDS rather than from the groups, so the tabs stay the same for every
  // response. A kind without a group still has its tab, which then shows the empty state.
  const tabs = [
    { value: 'all' as ResultTab, label: t('common_all') },
    ...HIT_KINDS.map((kind) => ({ value: kind, label: t(TITLES[kind]) })),
  ];
  return (
    <Tabs tabs={tabs} value={tab} onChange={setTab}>
      <TabBar size="small" />
      <TabPages<ResultTab>>
        {(page) => {
          const visibleGroups = groups.filter(({ kind }) => page === 'all' || kind === page);
          if (visibleGroups.length === 0) return <EmptyState className="py-16" />;
          return (
            <div className="px-4 pb-[max(16px,var(--inset-bottom))]">
              {visibleGroups.map((group) => (
                <ResultGroup
                  key={group.kind}
                  {...resultProps}
                  group={group}
                  onShowAll={page === 'all' ? () => setTab(group.kind) : undefined}
                />
              ))}
            </div>
          );
        }}
      </TabPages>
    </Tabs>
  );
}

const FIRST_ROWS = 5;

interface ResultGroupProps extends Omit<SearchResultsProps, 'groups'> {
  readonly group: HitGroup;
  /**
   * Opens the tab with all results of this kind. If this is set, only the first ones are shown
   * here.
   */
  readonly onShowAll: (() => void) | undefined;
}

function ResultGroup({ group, onShowAll, keyword, onChoose, onRetry }: ResultGroupProps) {
  const t = useText();
  const { kind, hits, total, isTruncated, isUnavailable } = group;
  // With 8 hits, the "all" tab shows 5 rows and the tab of the kind shows 8.
  const rows = onShowAll ? hits.slice(0, FIRST_ROWS) : hits;
  // The condition covers both comparisons. On the "all" tab, 8 hits give 5 < 8 and the heading can
  // be pressed; 3 complete hits give 3 < 3, so it is disabled and has no arrow. If those 3 are
  // truncated, it can be pressed all the same. On the tab of a kind onShowAll is undefined, and so
  // is the result.
  const showAll = rows.length < hits.length || isTruncated ? onShowAll : undefined;
  return (
    <section className="pt-4">
      <PressableSurface
        onClick={showAll}
        disabled={!showAll}
        className="flex h-10 w-full items-center gap-1 rounded-lg text-start"
      >
        <h2 className="flex-1 font-semibold text-14">{t(TITLES[kind])}</h2>
        {!isUnavailable && (
          <bdi className="text-12 text-tertiary">
            {t('home_searchResultCount', { count: total })}
          </bdi>
        )}
        {showAll && <EndArrow size={14} className="text-tertiary" />}
      </PressableSurface>
      {isUnavailable ? (
        <FailedState
          compact
          message={t('home_searchUnavailable')}
          onRetry={onRetry}
          className="rounded-xl bg-surface py-4"
        />
      ) : (
        <div className="overflow-clip rounded-xl bg-surface">
          {rows.map((hit, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a list of results never changes
            <HitRow key={index} hit={hit} keyword={keyword} onChoose={onChoose} />
          ))}
        </div>
      )}
      {isTruncated && !isUnavailable && (
        <p className="pt-2 text-11 text-tertiary">
          {t('home_searchTruncatedHint', { shown: rows.length, total })}
        </p>
      )}
    </section>
  );
}
