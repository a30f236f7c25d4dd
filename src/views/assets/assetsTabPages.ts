import type { ComponentType } from 'react';
import type { AssetsTab } from '@/navigation';

/** What a feature exports for the tab of its own account: `{ earn: async () => (await import(…)).… }`. */
export type AssetsTabPages = Readonly<Partial<Record<AssetsTab, () => Promise<ComponentType>>>>;

const pages: Partial<Record<AssetsTab, () => Promise<ComponentType>>> = {};

/** Called before the assets tab is opened, with the pages of all features. */
export function provideAssetsTabPages(...features: readonly AssetsTabPages[]) {
  for (const own of features) Object.assign(pages, own);
}

export const assetsTabPages = (): AssetsTabPages => pages;
