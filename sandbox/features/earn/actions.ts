import { inLanguage } from '../../http/inLanguage';
import { badParameter, decimalField, textField } from '../../http/readBody';
import { forSignedIn, Refusal, type Route, type SignedInCall } from '../../http/route';
import { defineExchangeState } from '../state';
import {
  configureAutoSubscription,
  isAutoSubscribed,
  setAutoSubscription,
} from './autoSubscription';
import { earnPositionRecord, findPosition } from './positionResponses';
import { findProduct, isFlexible, nameOf } from './products';
import { redeem, SLOW_REDEMPTION } from './redeem';
import { subscribe } from './subscribe';

function apply(call: SignedInCall) {
  const { exchange, account, body } = call;
  const product = findProduct(exchange, textField(body, 'productId'));
  if (!product || body.symbol !== product.coin) throw badParameter('productId');
  if (body.positionId && findPosition(call, body.positionId).product !== product)
    throw badParameter('positionId');
  const amount = decimalField(body, 'applyQuantity');
  const isAutomatic = body.autoSubscribe === true;
  const position = subscribe(exchange, account, { product, amount, reinvests: isAutomatic });
  if (isFlexible(product) && isAutomatic !== isAutoSubscribed(exchange, account, product.coin))
    setAutoSubscription(exchange, account, product.coin, isAutomatic);
  return earnPositionRecord(call, position);
}

function redeemPosition(call: SignedInCall, item: Record<string, unknown>) {
  const { exchange, account } = call;
  const position = findPosition(call, item.positionId);
  const requestedAmount = decimalField(item, 'redeemAmount');
  return { position, amount: redeem(exchange, account, { position, amount: requestedAmount }) };
}

const lastAction = defineExchangeState('last earn action', () => ({ id: 0 }));

/** Redeems one item of a batch. If it is refused, the other items are still redeemed. */
function redeemBatchItem(call: SignedInCall, item: Record<string, unknown>) {
  const actionId = ++lastAction(call.exchange).id;
  const ids = { positionId: item.positionId, actionId };
  try {
    const { position, amount } = redeemPosition(call, item);
    return {
      ...ids,
      productName: inLanguage(call, nameOf(position.product)),
      redeemAmount: amount.toString(),
      status: call.exchange.scenario === SLOW_REDEMPTION ? 'PENDING' : 'SUCCESS',
      errorCode: '',
      errorMessage: '',
    };
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    return {
      ...ids,
      productName: '',
      redeemAmount: '0',
      status: 'FAILED',
      errorCode: error.code,
      errorMessage: inLanguage(call, error.text),
    };
  }
}

function redeemBatch(call: SignedInCall) {
  const { items } = call.body;
  if (!Array.isArray(items) || items.length === 0) throw badParameter('items');
  const results = items.map((item) => redeemBatchItem(call, Object(item)));
  return { consistencyId: `R${lastAction(call.exchange).id}`, results };
}

const postRoute = (path: string, handle: (call: SignedInCall) => unknown) =>
  forSignedIn('POST', `/api/earn/${path}`, handle);

export const actionRoutes: readonly Route[] = [
  postRoute('position/apply', apply),
  postRoute('position/redeem', (call) => void redeemPosition(call, call.body)),
  postRoute('position/batch-redeem', redeemBatch),
  postRoute('auto-subscribe/config', configureAutoSubscription),
];
