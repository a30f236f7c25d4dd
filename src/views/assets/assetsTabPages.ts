import type { ComponentType } from 'react';
import type { AssetsTab } from '@/navigation';

/** These lie with the assets; every other tab brings its page from a feature of its own. */
export const OWN_TABS = ['overview', 'spot', 'futures'] as const;

type Load = () => Promise<ComponentType>;

/** A feature exports its part: `{ earn: async () => (await import(…)).… } satisfies Partial<AssetsTabPages>`. */
export type AssetsTabPages = Readonly<Record<Exclude<AssetsTab, (typeof OWN_TABS)[number]>, Load>>;

let pages: Readonly<Partial<Record<AssetsTab, Load>>> = {};

/** Called before the assets tab is opened, with the pages of all features. */
export function provideAssetsTabPages(all: AssetsTabPages) {
  pages = all;
}

export const assetsTabPages = () => pages;
