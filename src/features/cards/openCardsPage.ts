import { go, isPageOpen, mainLocation, popBackTo, selectAssetsTab } from '@/navigation';

/**
 * Goes back to the page with the user's cards. If that isn't open, opens the card tab of the
 * assets.
 */
export function openCardsPage() {
  const home = (['/zIzavHomePage', '/zIzavScreen'] as const).find(isPageOpen);
  if (home) return popBackTo(home);
  selectAssetsTab('cards');
  go(mainLocation('asset'));
}
