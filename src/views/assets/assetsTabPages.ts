import type { ComponentType } from 'react';
import type { AssetsTab } from '@/navigation';

/**
 * Tabs that belong to the assets feature itself. Other features provide the pages of the remaining
 * tabs.
 */
export const BUILT_IN_ASSETS_TABS = ['overview', 'spot', 'futures'] as const;

type LoadPage = () => Promise<ComponentType>;

/**
 * Loads the pages of the other tabs. Each feature exports its part: `{ earn: async () => (await
 * import(…)).… } satisfies Partial<AssetsTabPages>`.
 */
export type AssetsTabPages = Readonly<
  Record<Exclude<AssetsTab, (typeof BUILT_IN_ASSETS_TABS)[number]>, LoadPage>
>;

let pages: Readonly<Partial<Record<AssetsTab, LoadPage>>> = {};

/** Called with the pages of all features, before the assets tab is opened. */
export function provideAssetsTabPages(all: AssetsTabPages) {
  pages = all;
}

export const assetsTabPages = () => pages;
