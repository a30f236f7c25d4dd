import { type Contract, type FuturesPosition, positionList } from '@/data/futures/account';
import { type AttachedTpSl, type FuturesOrder, fetchFilledOrder } from '@/data/futures/orders';
import { joinTitleAndText } from '@/data/sending';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { contractsToCoins, type NullableDecimal } from '@/lib/futures';
import { queuePrompt } from '@/navigation';
import { currentSession, isCurrentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { showToast, toastStore } from '@/ui-kit/Toast/showToast';
import { contractFormatters } from '../labels/contractFormatters';
import { openTargetSheet } from '../positions/positionSheets';
import { addsToPosition } from './increasedPosition';
import type { TypedTargets } from './TargetEntry';
import { TARGET_KINDS } from './useTargetEntries';

interface InterruptedEntry {
  /** Targets that the user was entering for the order. */
  readonly typed: TypedTargets;
  /**
   * Positions before the order was filled. One that already had the size of the order can't be the
   * order's position. Undefined if they weren't loaded.
   */
  readonly positions: readonly FuturesPosition[] | undefined;
  /** Returns whether the user is still where they opened the sheet; see `createStillHereCheck`. */
  readonly isStillHere: () => boolean;
}

/**
 * Returns the position that the order has added to, or a new one of the same size. The exchange
 * doesn't say which position it is, so returns undefined if there are several candidates.
 */
async function findPosition(
  order: FuturesOrder,
  contracts: NullableDecimal,
  positionsBefore: InterruptedEntry['positions'],
) {
  const isOrderSize = (volume: string | null) =>
    contracts !== null && (tryParseDecimal(volume)?.eq(contracts) ?? false);
  const candidates = (await positionList.load())?.filter(
    (position) =>
      addsToPosition(order, position) ||
      (position.symbol === order.symbol &&
        position.orderSide === order.side &&
        position.mergeSplitMode === 'separate' &&
        isOrderSize(position.positionVolume) &&
        positionsBefore?.every(
          ({ id, positionVolume }) => id !== position.id || !isOrderSize(positionVolume),
        )),
  );
  return candidates?.length === 1 ? candidates[0] : undefined;
}

/** Returns which targets the order didn't pass on to its position. */
const missingTargetsIn = (attached: AttachedTpSl | null) => ({
  takeProfit: !attached?.takerProfitTrigger,
  stopLoss: !attached?.stopLossTrigger,
});

const showFilled = ({ symbol }: FuturesOrder) =>
  showToast(joinTitleAndText(symbol, l10nTranslate('trade_orderFilled')));

/**
 * For an order that ended while its sheet was open: tells the user if it was filled. If the user
 * had `typed` targets that the order didn't contain, offers to set them for the position.
 */
export async function notifyIfFilled(
  lastOrder: FuturesOrder,
  contract: Contract,
  interrupted?: InterruptedEntry,
) {
  const session = currentSession();
  const filled = await fetchFilledOrder(lastOrder);
  if (!filled) return;
  const missing = missingTargetsIn(lastOrder.otoOrder);
  const unsetTargets: TypedTargets = Object.fromEntries(
    TARGET_KINDS.flatMap((kind) => {
      const entry = interrupted?.typed[kind];
      // Ignores fields that the user has emptied again: they mustn't remove targets of the
      // position.
      return entry?.triggerPrice && missing[kind] ? [[kind, entry]] : [];
    }),
  );
  const contracts = tryParseDecimal(filled.dealVolume);
  const position =
    interrupted && Object.keys(unsetTargets).length > 0
      ? await findPosition(lastOrder, contracts, interrupted.positions)
      : undefined;
  if (!isCurrentSession(session)) return;
  if (!interrupted || !position) return showFilled(lastOrder);
  const coins = contractsToCoins(contracts, new Decimal(contract.multiplier));
  const quantity = `${contractFormatters(contract).coins(coins)} ${contract.base}`;
  const lacks = lastOrder.otoOrder ? Object.keys(unsetTargets).join() : 'both';
  // Wait for other dialogs: the user's last request may have been refused because the order was
  // filled, which they need to read first.
  const isConfirmed = await queuePrompt(async () => {
    if (!isCurrentSession(session)) return false;
    if (!interrupted.isStillHere()) return showFilled(lastOrder);
    // The message that was displayed when the sheet closed would cover the dialog.
    const isToastVisible = toastStore.getState().toast?.text === l10nTranslate('trade_orderEnded');
    if (isToastVisible) toastStore.setState({ toast: null });
    return confirm({
      message: l10nTranslate('trade_orderFilledBare', { quantity, lacks }),
      confirmText: l10nTranslate('trade_tpsl'),
      cancelText: l10nTranslate('trade_cancel'),
    });
  });
  if (isConfirmed)
    await openTargetSheet(position, { typed: unsetTargets, coins: coins?.toString() ?? '' });
}
