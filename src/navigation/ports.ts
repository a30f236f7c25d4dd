import type { AccountKind } from '@/lib/accountKinds';

export type AssetsTab = 'overview' | AccountKind | 'cards';

/**
 * Functions that navigation needs from modules that import navigation themselves. They are provided
 * at start-up.
 */
export interface NavigationPorts {
  isSignedIn(): boolean;
  hasFuturesAccount(): boolean;
  /**
   * Shows the sheet in which the user can open a futures account. Resolves when the sheet is
   * closed.
   */
  offerFuturesAccount(): Promise<void>;
  selectAssetsTab(tab: AssetsTab): void;
  /**
   * Returns a coin's name in the exchange's spelling, as links may use other capitals. Null until
   * the coins are loaded.
   */
  canonicalCoinName(name: string): string | null;
}

let installed: NavigationPorts = {
  isSignedIn: () => false,
  hasFuturesAccount: () => false,
  async offerFuturesAccount() {},
  selectAssetsTab() {},
  canonicalCoinName: () => null,
};

export const provideToNavigation = (ports: Partial<NavigationPorts>) => {
  installed = { ...installed, ...ports };
};

export const ports = () => installed;

/** Selects the account that the assets tab shows, now or when it opens. */
export const selectAssetsTab = (tab: AssetsTab) => installed.selectAssetsTab(tab);
