import { type Contract, type FuturesPosition, positionList } from '@/data/futures/account';
import { type FuturesOrder, filledOrder } from '@/data/futures/orders';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { coinsIn, type Figure } from '@/lib/futures';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { watchPlace } from '@/ui-kit/LoadingOverlay/watchPlace';
import { openedOverlays } from '@/ui-kit/overlays/openOverlay';
import { showToast, toastStore } from '@/ui-kit/Toast/showToast';
import { contractFigures } from '../labels/contractFigures';
import { openTargets } from '../positions/positionSheets';
import { joins } from './joinedPosition';
import type { TypedTargets } from './TargetEntry';

interface Interrupted {
  /** What the user was entering for the order. */
  readonly typed: TypedTargets;
  /**
   * Before it was filled: one that hasn't grown since isn't the order's, though it may be as large. Undefined
   * if nobody knew them.
   */
  readonly positions?: readonly FuturesPosition[] | undefined;
}

/** The one that it has joined, or that is as large as it. Nobody says which it is: nothing where it could be several. */
async function findPosition(
  order: FuturesOrder,
  contracts: Figure,
  before: Interrupted['positions'],
) {
  const isAsLarge = (volume: string | null) =>
    contracts !== null && (tryParseDecimal(volume)?.eq(contracts) ?? false);
  const found = (await positionList.load())?.filter(
    (one) =>
      joins(order, one) ||
      (one.symbol === order.symbol &&
        one.orderSide === order.side &&
        one.mergeSplitMode === 'separate' &&
        isAsLarge(one.positionVolume) &&
        before?.every(({ id, positionVolume }) => id !== one.id || !isAsLarge(positionVolume))),
  );
  return found?.length === 1 ? found[0] : undefined;
}

/**
 * For an order that ended while its sheet was open: says so if it was filled. One that took no targets along
 * has left its position without: those that were `typed` for it can be set there.
 */
export async function tellFill(
  last: FuturesOrder,
  contract: Contract,
  { typed, positions }: Interrupted = { typed: {} },
) {
  const session = currentSession();
  const isHere = watchPlace();
  const filled = await filledOrder(last);
  if (!filled) return;
  // A field that was emptied again mustn't take back what the position has.
  const entered: TypedTargets = Object.fromEntries(
    Object.entries(typed).filter(([, { triggerPrice }]) => triggerPrice),
  );
  const isBare = !last.otoOrder && Object.keys(entered).length > 0;
  const contracts = tryParseDecimal(filled.dealVolume);
  const position = isBare ? await findPosition(last, contracts, positions) : undefined;
  if (!isCurrent(session)) return;
  const isBusy = openedOverlays.getState().some(({ open }) => open);
  if (!position || isBusy || !isHere()) {
    return showToast(`${last.symbol}: ${l10nTranslate('trade_orderFilled')}`);
  }
  // What was said when the sheet closed would lie over the question.
  const isOverIt = toastStore.getState().toast?.text === l10nTranslate('trade_orderEnded');
  if (isOverIt) toastStore.setState({ toast: null });
  const coins = coinsIn(contracts, new Decimal(contract.multiplier));
  const quantity = `${contractFigures(contract).coins(coins)} ${contract.base}`;
  const isWanted = await confirm({
    message: l10nTranslate('trade_orderFilledBare', { quantity }),
    confirmText: l10nTranslate('trade_tpsl'),
    cancelText: l10nTranslate('trade_cancel'),
  });
  if (isWanted) await openTargets(position, { typed: entered, coins: coins?.toString() ?? '' });
}
