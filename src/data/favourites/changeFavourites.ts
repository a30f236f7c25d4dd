import type { MarketType } from '@/data/markets';
import { checkFuturesAccountOpen, pushUnlessCurrent } from '@/navigation';
import { currentSession, isSignedIn } from '@/session';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { favouriteList, favouriteStores } from './favouriteLists';
import { applyChange, type Change } from './lists/changes';
import { FIRST_GROUP } from './lists/Favourite';

const favouritesOn = (market: MarketType) => favouriteStores[market].getState().favourites;

const groupNow = (market: MarketType, symbol: string) =>
  favouritesOn(market).find((one) => one.symbol === symbol)?.group;

/** The first contract can be marked only with a futures account. */
function mayChange(market: MarketType, change: Change): boolean {
  if (market === 'spot' || favouritesOn(market).length > 0) return true;
  if (applyChange(market, [], change).length === 0) return true;
  if (checkFuturesAccountOpen({ signIn: false, offer: false })) return true;
  showToast(l10nTranslate('market_needOpenContractFirst'));
  return false;
}

async function change(market: MarketType, wanted: Change): Promise<boolean> {
  const list = favouriteList(market);
  return list !== null && mayChange(market, wanted) && (await list.change(wanted));
}

/** Marks several symbols at once, in the first colour. */
export async function addFavourites(market: MarketType, symbols: readonly string[]) {
  const added = symbols.filter((symbol) => groupNow(market, symbol) === undefined);
  return added.length === 0 || change(market, { kind: 'add', symbols: added });
}

/** Brings the favourites into this order, and drops those that it leaves out. */
export const arrangeFavourites = (market: MarketType, symbols: readonly string[]) =>
  change(market, {
    kind: 'arrange',
    symbols,
    from: favouritesOn(market).map(({ symbol }) => symbol),
  });

interface TapOptions {
  /** The star itself says enough. */
  readonly quiet?: boolean;
}

/** What a tap on a colour does: the one that the symbol has already takes the mark away. */
export async function chooseFavouriteGroup(
  market: MarketType,
  symbol: string,
  group: number,
  { quiet = false }: TapOptions = {},
): Promise<boolean> {
  if (!isSignedIn(currentSession())) {
    pushUnlessCurrent('/login');
    return false;
  }
  const last = groupNow(market, symbol);
  const isRemoval = last === group;
  const wanted: Change = isRemoval ? { kind: 'remove', symbol } : { kind: 'set', symbol, group };
  const isDone = await change(market, wanted);
  if (!isDone || quiet) return isDone;
  if (isRemoval) showToast(l10nTranslate('market_optionalCollectionCancelled'));
  else if (last === undefined) showToast(l10nTranslate('market_optionalCollectionAdded'));
  return true;
}

/** What a tap on the star does. */
export const toggleFavourite = (market: MarketType, symbol: string, options?: TapOptions) =>
  chooseFavouriteGroup(market, symbol, groupNow(market, symbol) ?? FIRST_GROUP, options);
