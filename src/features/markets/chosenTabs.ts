import {
  findSelectedTab,
  isTradfiList,
  isWatchlist,
  type MarketTab,
  type TabListConfig,
  toTabListConfig,
} from '@/data/markets/tabs';

/** IDs of the displayed tab, and of the chosen child of each tab. */
export interface ChosenTabs {
  readonly tab: number | undefined;
  readonly below: Readonly<Record<number, number>>;
}

/** Returns the displayed child of a tab, or the tab itself if it has no children. */
export const selectedChildOf = (parent: MarketTab, { below }: ChosenTabs): MarketTab =>
  findSelectedTab(parent.children, below[parent.id]) ?? parent;

type WantedList = 'favourites' | 'futures' | 'spot';

/** List that another page wants to open: `go(mainLocation('market'), { list: 'futures' })`. */
export interface MarketListRequest {
  readonly list: WantedList | null;
}

const RULES: Record<WantedList, readonly ((list: TabListConfig) => boolean)[]> = {
  favourites: [isWatchlist],
  futures: ordinaryFirst('FUTURES'),
  spot: ordinaryFirst('SPOT'),
};

function ordinaryFirst(scope: string) {
  const hasScope = (list: TabListConfig) => list.scope === scope;
  const isOrdinary = (list: TabListConfig) => !isTradfiList(list) && !isWatchlist(list);
  return [(list: TabListConfig) => hasScope(list) && isOrdinary(list), hasScope];
}

/** Returns the tabs to display for the wanted list, or `now` if there is no such list. */
export function tabsForList(
  wanted: WantedList,
  tabs: readonly MarketTab[],
  now: ChosenTabs,
): ChosenTabs {
  const all = tabs.flatMap((tab) =>
    (tab.children.length > 0 ? tab.children : [tab]).map((child) => ({ tab, child })),
  );
  for (const fits of RULES[wanted]) {
    const found = all.find(({ tab, child }) => fits(toTabListConfig(tab, child)));
    if (found) {
      const { tab, child } = found;
      return { tab: tab.id, below: { ...now.below, [tab.id]: child.id } };
    }
  }
  return now;
}
