import {
  findSelectedTab,
  isTradfiList,
  isWatchlist,
  type MarketTab,
  type TabListConfig,
  toTabListConfig,
} from '@/data/markets/tabs';

/** IDs of the displayed tab, and of the chosen child of each tab. */
export interface SelectedTabs {
  readonly tabId: number | undefined;
  readonly childIds: Readonly<Record<number, number>>;
}

/** Returns the displayed child of a tab, or the tab itself if it has no children. */
export const selectedChildOf = (parent: MarketTab, { childIds }: SelectedTabs): MarketTab =>
  findSelectedTab(parent.children, childIds[parent.id]) ?? parent;

type ListName = 'favourites' | 'futures' | 'spot';

/** List that another page wants to open: `go(mainLocation('market'), { list: 'futures' })`. */
export interface MarketListRequest {
  readonly list: ListName | null;
}

/**
 * Conditions that identify a list. A later one is only used if no list fulfils those before it.
 */
const LIST_CONDITIONS: Record<ListName, readonly ((list: TabListConfig) => boolean)[]> = {
  favourites: [isWatchlist],
  futures: preferOrdinaryLists('FUTURES'),
  spot: preferOrdinaryLists('SPOT'),
};

/** Returns conditions for a list of this market, preferably with neither stocks nor favourites. */
function preferOrdinaryLists(scope: string) {
  const hasScope = (list: TabListConfig) => list.scope === scope;
  const isOrdinary = (list: TabListConfig) => !isTradfiList(list) && !isWatchlist(list);
  return [(list: TabListConfig) => hasScope(list) && isOrdinary(list), hasScope];
}

/** Returns the tabs to display for this list, or `current` if there is no such list. */
export function tabsForList(
  list: ListName,
  tabs: readonly MarketTab[],
  current: SelectedTabs,
): SelectedTabs {
  const all = tabs.flatMap((tab) =>
    (tab.children.length > 0 ? tab.children : [tab]).map((child) => ({ tab, child })),
  );
  for (const matches of LIST_CONDITIONS[list]) {
    const found = all.find(({ tab, child }) => matches(toTabListConfig(tab, child)));
    if (found) {
      const { tab, child } = found;
      return { tabId: tab.id, childIds: { ...current.childIds, [tab.id]: child.id } };
    }
  }
  return current;
}
