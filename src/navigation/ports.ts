import type { AccountKind } from '@/lib/accountKinds';

export type AssetsTab = 'overview' | AccountKind | 'cards';

/** What navigation needs of the rooms above it; they hand it in at start-up. */
export interface NavigationPorts {
  isSignedIn(): boolean;
  hasFuturesAccount(): boolean;
  /** Shows the sheet in which a futures account is opened; ends when the sheet is closed. */
  offerFuturesAccount(): Promise<void>;
  selectAssetsTab(tab: AssetsTab): void;
  /** What the exchange calls a coin that a link may write in other letters; null while nobody knows. */
  coinNamed(name: string): string | null;
}

let installed: NavigationPorts = {
  isSignedIn: () => false,
  hasFuturesAccount: () => false,
  async offerFuturesAccount() {},
  selectAssetsTab() {},
  coinNamed: () => null,
};

export const provideToNavigation = (ports: Partial<NavigationPorts>) => {
  installed = { ...installed, ...ports };
};

export const ports = () => installed;

/** The account that the assets tab shows, now or as soon as it opens. */
export const selectAssetsTab = (tab: AssetsTab) => installed.selectAssetsTab(tab);
