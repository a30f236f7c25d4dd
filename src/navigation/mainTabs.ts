/** The tabs of the main page, as its location counts them. */
export const mainTabs = { home: 0, market: 1, futures: 2, spot: 3, asset: 4 } as const;
export type MainTab = keyof typeof mainTabs;

/** The time makes each call a new one, so that a page which is already shown turns to the tab again. */
export const mainLocation = (tab: MainTab) => `/main/${mainTabs[tab]}/${Date.now()}` as const;
