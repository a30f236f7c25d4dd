/** Index of each tab in the location of the main page. */
export const mainTabs = { home: 0, market: 1, futures: 2, spot: 3, asset: 4 } as const;
export type MainTab = keyof typeof mainTabs;

/**
 * The time makes every location unique. Otherwise, a main page that is already open would not
 * switch to the tab again.
 */
export const mainLocation = (tab: MainTab) => `/main/${mainTabs[tab]}/${Date.now()}` as const;
