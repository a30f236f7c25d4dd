import { type Contract, positionList } from '@/data/futures/account';
import { type FuturesOrder, filledOrder } from '@/data/futures/orders';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { coinsIn } from '@/lib/futures';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { watchPlace } from '@/ui-kit/LoadingOverlay/showLoading';
import { openedOverlays } from '@/ui-kit/overlays/openOverlay';
import { showToast } from '@/ui-kit/Toast/showToast';
import { contractFigures } from '../labels/contractFigures';
import { openTargets } from '../positions/positionSheets';
import { joins } from './joinedPosition';
import type { TypedTargets } from './TargetEntry';

/** Nothing for an order in a position of its own, where there are several: nobody says which it is. */
async function findPosition(order: FuturesOrder) {
  const positions = (await positionList.load()) ?? [];
  const ofSide = positions.filter(
    ({ symbol, orderSide }) => symbol === order.symbol && orderSide === order.side,
  );
  return ofSide.find((one) => joins(order, one)) ?? (ofSide.length === 1 ? ofSide[0] : undefined);
}

/**
 * For an order that ended while its sheet was open: says so if it was filled. One that took no targets along
 * has left its position without: those that were `typed` for it can be set there.
 */
export async function tellFill(last: FuturesOrder, contract: Contract, typed: TypedTargets = {}) {
  const isHere = watchPlace();
  const filled = await filledOrder(last);
  if (!filled) return;
  const isBare = !last.otoOrder && Object.values(typed).some(({ triggerPrice }) => triggerPrice);
  const position = isBare ? await findPosition(last) : undefined;
  const isBusy = openedOverlays.getState().some(({ open }) => open);
  if (!position || isBusy || !isHere()) return showToast(l10nTranslate('trade_orderFilled'));
  const coins = coinsIn(tryParseDecimal(filled.dealVolume), new Decimal(contract.multiplier));
  const quantity = `${contractFigures(contract).coins(coins)} ${contract.base}`;
  const isWanted = await confirm({
    message: l10nTranslate('trade_orderFilledBare', { quantity }),
    confirmText: l10nTranslate('trade_tpsl'),
    cancelText: l10nTranslate('trade_cancel'),
  });
  if (isWanted) await openTargets(position, { typed, coins: coins?.toString() ?? '' });
}
