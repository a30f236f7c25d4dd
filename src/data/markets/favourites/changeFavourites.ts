import { MARKET_TYPES, type MarketType, type SymbolRef } from '@/data/markets';
import { checkFuturesAccountOpen, pushUnlessCurrent } from '@/navigation';
import { currentSession, isSignedIn } from '@/session';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { awaitFavouriteList, favouriteList } from './favouriteLists';
import { favouriteStores } from './favouriteStores';
import { applyChange, type FavouriteChange } from './lists/favouriteChange';

const favouritesOn = (market: MarketType) => favouriteStores[market].getState().favourites;

const currentGroupOf = (market: MarketType, symbol: string) =>
  favouritesOn(market).find((favourite) => favourite.symbol === symbol)?.group;

/**
 * Returns whether the change is allowed, and shows a message if not. The first favourite contract
 * requires a futures account.
 */
function checkChangeAllowed(market: MarketType, change: FavouriteChange): boolean {
  if (market === 'spot' || favouritesOn(market).length > 0) return true;
  if (applyChange(market, [], change).length === 0) return true;
  if (checkFuturesAccountOpen({ signIn: false, offer: false })) return true;
  showToast(l10nTranslate('market_needOpenContractFirst'));
  return false;
}

async function saveChange(market: MarketType, change: FavouriteChange): Promise<boolean> {
  const isGuest = !isSignedIn(currentSession());
  const list = favouriteList(market) ?? (isGuest ? null : await awaitFavouriteList(market));
  if (list === null || !checkChangeAllowed(market, change)) return false;
  const isSaved = await list.change(change);
  // No message for a single symbol: the user sees its star disappear again.
  const isSingleSymbol = 'symbol' in change;
  if (!isSaved && !isSingleSymbol) showToast(l10nTranslate('market_favouritesNotSaved'), 'warning');
  return isSaved;
}

/** Adds several favourites in the first colour. Existing ones keep their colour. */
export async function addFavourites(market: MarketType, symbols: readonly string[]) {
  const added = symbols.filter((symbol) => currentGroupOf(market, symbol) === undefined);
  return added.length === 0 || saveChange(market, { kind: 'add', symbols: added });
}

/** Adds recommended symbols of both markets. They are offered to users without favourites. */
export async function addRecommendedFavourites(recommended: readonly SymbolRef[]): Promise<void> {
  for (const market of MARKET_TYPES) {
    const symbols = recommended
      .filter((symbolRef) => symbolRef.market === market)
      .map(({ symbol }) => symbol);
    await addFavourites(market, symbols);
  }
}

/** Puts the favourites into this order, and removes those that aren't in `symbols`. */
export const arrangeFavourites = (market: MarketType, symbols: readonly string[]) =>
  saveChange(market, {
    kind: 'arrange',
    symbols,
    from: favouritesOn(market).map(({ symbol }) => symbol),
  });

/**
 * Handles a tap on a star, and shows the result. Opens the sign-in page if the user isn't signed
 * in.
 */
async function handleStarTap(
  market: MarketType,
  change: Extract<FavouriteChange, { symbol: string }>,
): Promise<boolean> {
  if (!isSignedIn(currentSession())) {
    pushUnlessCurrent('/login');
    return false;
  }
  const isNew = currentGroupOf(market, change.symbol) === undefined;
  const isSaved = await saveChange(market, change);
  if (!isSaved) return false;
  if (change.kind === 'remove') showToast(l10nTranslate('market_optionalCollectionCancelled'));
  else if (isNew) showToast(l10nTranslate('market_optionalCollectionAdded'));
  return true;
}

/**
 * Adds a favourite in this colour or changes its colour. Removes it if it already has this colour.
 */
export const chooseFavouriteGroup = (market: MarketType, symbol: string, group: number) =>
  handleStarTap(
    market,
    currentGroupOf(market, symbol) === group
      ? { kind: 'remove', symbol }
      : { kind: 'set', symbol, group },
  );

/** Adds or removes a favourite. Waits for the list to load, so that early taps aren't lost. */
export async function toggleFavourite(market: MarketType, symbol: string): Promise<boolean> {
  if (isSignedIn(currentSession()) && !favouriteList(market)) await awaitFavouriteList(market);
  return handleStarTap(
    market,
    currentGroupOf(market, symbol) === undefined
      ? { kind: 'set', symbol, group: null }
      : { kind: 'remove', symbol },
  );
}
