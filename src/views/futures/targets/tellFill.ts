import { type Contract, type FuturesPosition, positionList } from '@/data/futures/account';
import { type AttachedTpSl, type FuturesOrder, filledOrder } from '@/data/futures/orders';
import { nameOutcome } from '@/data/sending';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { coinsIn, type Figure } from '@/lib/futures';
import { showInTurn } from '@/navigation';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { showToast, toastStore } from '@/ui-kit/Toast/showToast';
import { contractFigures } from '../labels/contractFigures';
import { openTargets } from '../positions/positionSheets';
import { joins } from './joining';
import type { TypedTargets } from './TargetEntry';
import { TARGET_KINDS } from './useTargetEntries';

interface Interrupted {
  /** What the user was entering for the order. */
  readonly typed: TypedTargets;
  /**
   * Before it was filled: one that hasn't grown since isn't the order's, though it may be as large. Undefined
   * if nobody knew them.
   */
  readonly positions: readonly FuturesPosition[] | undefined;
  /** Whether he is still where he opened the sheet, see `watchPlace`. */
  readonly isHere: () => boolean;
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

/** Those that an order hasn't taken along into its position. */
const missingIn = (attached: AttachedTpSl | null) => ({
  takeProfit: !attached?.takerProfitTrigger,
  stopLoss: !attached?.stopLossTrigger,
});

const tellFilled = ({ symbol }: FuturesOrder) =>
  showToast(nameOutcome(symbol, l10nTranslate('trade_orderFilled')));

/**
 * For an order that ended while its sheet was open: says so if it was filled. What it didn't take along its
 * position has to do without: a target that was `typed` for it can be set there.
 */
export async function tellFill(last: FuturesOrder, contract: Contract, interrupted?: Interrupted) {
  const session = currentSession();
  const filled = await filledOrder(last);
  if (!filled) return;
  const missing = missingIn(last.otoOrder);
  const entered: TypedTargets = Object.fromEntries(
    TARGET_KINDS.flatMap((kind) => {
      const entry = interrupted?.typed[kind];
      // A field that was emptied again mustn't take back what the position has.
      return entry?.triggerPrice && missing[kind] ? [[kind, entry]] : [];
    }),
  );
  const contracts = tryParseDecimal(filled.dealVolume);
  const position =
    interrupted && Object.keys(entered).length > 0
      ? await findPosition(last, contracts, interrupted.positions)
      : undefined;
  if (!isCurrent(session)) return;
  if (!interrupted || !position) return tellFilled(last);
  const coins = coinsIn(contracts, new Decimal(contract.multiplier));
  const quantity = `${contractFigures(contract).coins(coins)} ${contract.base}`;
  const lacks = last.otoOrder ? Object.keys(entered).join() : 'both';
  // What he has just tapped may have been refused, as the order was filled: he reads that first.
  const isWanted = await showInTurn(async () => {
    if (!isCurrent(session)) return false;
    if (!interrupted.isHere()) return tellFilled(last);
    // What was said when the sheet closed would lie over the question.
    const isOverIt = toastStore.getState().toast?.text === l10nTranslate('trade_orderEnded');
    if (isOverIt) toastStore.setState({ toast: null });
    return confirm({
      message: l10nTranslate('trade_orderFilledBare', { quantity, lacks }),
      confirmText: l10nTranslate('trade_tpsl'),
      cancelText: l10nTranslate('trade_cancel'),
    });
  });
  if (isWanted) await openTargets(position, { typed: entered, coins: coins?.toString() ?? '' });
}
