import {
  isTradfiList,
  isWatchlist,
  type MarketTab,
  type TabList,
  tabListOf,
  tabShown,
} from '@/data/markets/tabs';

/** Which tab is shown, and below each tab which of its own, by their ids. */
export interface Places {
  readonly tab: number | undefined;
  readonly below: Readonly<Record<number, number>>;
}

/** A tab with none below it shows itself. */
export const childShown = (parent: MarketTab, { below }: Places): MarketTab =>
  tabShown(parent.children, below[parent.id]) ?? parent;

type WantedList = 'favourites' | 'futures' | 'spot';

/** What another screen asks for: `go(mainLocation('market'), { list: 'futures' })`. */
export interface MarketRequest {
  readonly list: WantedList | null;
}

const RULES: Record<WantedList, readonly ((list: TabList) => boolean)[]> = {
  favourites: [isWatchlist],
  futures: ordinaryFirst('FUTURES'),
  spot: ordinaryFirst('SPOT'),
};

function ordinaryFirst(scope: string) {
  const hasScope = (list: TabList) => list.scope === scope;
  const isOrdinary = (list: TabList) => !isTradfiList(list) && !isWatchlist(list);
  return [(list: TabList) => hasScope(list) && isOrdinary(list), hasScope];
}

/** The places as they are when the wanted list is shown; unchanged when there is none. */
export function placesOf(wanted: WantedList, tabs: readonly MarketTab[], now: Places): Places {
  const all = tabs.flatMap((tab) =>
    (tab.children.length > 0 ? tab.children : [tab]).map((child) => ({ tab, child })),
  );
  for (const fits of RULES[wanted]) {
    const found = all.find(({ tab, child }) => fits(tabListOf(tab, child)));
    if (found) {
      const { tab, child } = found;
      return { tab: tab.id, below: { ...now.below, [tab.id]: child.id } };
    }
  }
  return now;
}
