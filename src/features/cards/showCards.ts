import { go, isPageOpen, mainLocation, popBackTo, selectAssetsTab } from '@/navigation';

/** Leaves whatever lies above the user's cards; without their page they are among the assets. */
export function showCards() {
  const home = (['/zIzavHomePage', '/zIzavScreen'] as const).find(isPageOpen);
  if (home) return popBackTo(home);
  selectAssetsTab('cards');
  go(mainLocation('asset'));
}
