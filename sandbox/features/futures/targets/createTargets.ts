import { badParameter, decimalField, integerField } from '../../../http/readBody';
import { refusals } from '../../../http/refusals';
import type { SignedInCall } from '../../../http/route';
import { ZERO } from '../../../ledger/sumOf';
import type { Instrument } from '../../../markets/Instrument';
import { findRequestedContract, lastPriceOf, markPriceOf } from '../contracts';
import { runAndPushChanges } from '../deviceUpdates';
import { type FuturesAccount, futuresAccountOf } from '../FuturesAccount';
import { flagField, hasValue, idField, priceField } from '../orders/readOrder';
import { TriggerKind } from '../orders/TriggerOrder';
import type { Position } from '../positions/Position';
import { addTarget, checkAttachedTargets, checkTriggerSide, type NewTarget } from './targets';

type Body = Record<string, unknown>;

/**
 * Adds take profit, stop loss and trailing stops to a position. With `orderId`, adds a take profit
 * and a stop loss to an open order instead.
 */
export function createTargets({ exchange, account, body }: SignedInCall) {
  const futuresAccount = futuresAccountOf(exchange, account);
  const contract = findRequestedContract(exchange, body);
  const buys = flagField(body, 'side', 'BUY', 'SELL');
  const { orderList } = body;
  if (!Array.isArray(orderList) || orderList.length === 0) throw badParameter('orderList');
  const targets = orderList.map((item) => readTarget(futuresAccount, contract, { ...item }));
  const orderId = idField(body, 'orderId');
  runAndPushChanges(futuresAccount, () => {
    if (orderId) return setTargetsOfOrder(futuresAccount, orderId, targets);
    const position = positionFor(futuresAccount, contract, buys, body);
    for (const target of targets) {
      checkAgainstMarket(futuresAccount, contract, buys, target);
      if (target.contracts?.gt(position.contracts)) throw refusals.nothingToClose();
    }
    for (const target of targets) addTarget(futuresAccount, position, target);
  });
}

/** Returns the position that the targets close. `buys` is the direction of the closing order. */
function positionFor(
  futuresAccount: FuturesAccount,
  contract: Instrument,
  buys: boolean,
  body: Body,
): Position {
  const id = hasValue(body.positionId) ? integerField(body, 'positionId') : null;
  const position = futuresAccount
    .positionsOn(contract, buys ? 'short' : 'long')
    .find((candidate) => id === null || candidate.id === id);
  if (!position) throw refusals.noSuchPosition();
  return position;
}

function readTarget(futuresAccount: FuturesAccount, contract: Instrument, body: Body): NewTarget {
  const kind = integerField(body, 'triggerType') as TriggerKind;
  if (kind === TriggerKind.trailing) return readTrailing(futuresAccount, contract, body);
  if (kind !== TriggerKind.takeProfit && kind !== TriggerKind.stopLoss) {
    throw badParameter('triggerType');
  }
  return {
    kind,
    triggerPrice: priceField(contract, body, 'triggerPrice'),
    byMark: integerField(body, 'tagPriceTrigger', 0) === 1,
    price: integerField(body, 'type') === 1 ? priceField(contract, body, 'price') : null,
    contracts: integerField(body, 'isBatch', 0) === 1 ? decimalField(body, 'volume') : null,
  };
}

function readTrailing(futuresAccount: FuturesAccount, contract: Instrument, body: Body): NewTarget {
  const distance = decimalField(body, 'trailCallbackRatio');
  const isRatio = integerField(body, 'trailCallbackType') === 1;
  const best = lastPriceOf(contract, futuresAccount.now());
  if (distance.gte(isRatio ? 1 : best)) throw badParameter('trailCallbackRatio');
  return {
    kind: TriggerKind.trailing,
    triggerPrice: ZERO,
    byMark: false,
    price: null,
    contracts: decimalField(body, 'volume'),
    trail: { isRatio, distance, best },
  };
}

function checkAgainstMarket(
  futuresAccount: FuturesAccount,
  contract: Instrument,
  buys: boolean,
  target: NewTarget,
) {
  if (target.trail) return;
  const price = (target.byMark ? markPriceOf : lastPriceOf)(contract, futuresAccount.now());
  checkTriggerSide(target.kind, buys, target.triggerPrice, price);
}

/** Replaces the take profit, the stop loss or both, depending on what `targets` contains. */
function setTargetsOfOrder(
  futuresAccount: FuturesAccount,
  orderId: string,
  targets: readonly NewTarget[],
) {
  const order = futuresAccount.openOrders().find(({ id, opens }) => id === orderId && opens);
  if (!order) throw refusals.noSuchOrder();
  const findTarget = (kind: TriggerKind) => targets.find((target) => target.kind === kind);
  const newTargets = {
    takeProfit: findTarget(TriggerKind.takeProfit) ?? order.targets?.takeProfit ?? null,
    stopLoss: findTarget(TriggerKind.stopLoss) ?? order.targets?.stopLoss ?? null,
    contracts: targets[0]?.contracts ?? null,
  };
  checkAttachedTargets(futuresAccount, order, newTargets);
  order.targets = newTargets;
}
