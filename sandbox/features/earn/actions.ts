import { inLanguage } from '../../http/inLanguage';
import { badParameter, decimalField, textField } from '../../http/readBody';
import { forSignedIn, Refusal, type Route, type SignedInCall } from '../../http/route';
import { configure, isAutomatic, setAutoSubscription } from './autoSubscription';
import { earnPositionRecord, positionWith } from './positionResponses';
import { isFlexible, nameOf, productWith } from './products';
import { redeem, SLOW_SCENARIO } from './redeem';
import { subscribe } from './subscribe';

function apply(call: SignedInCall) {
  const { exchange, account, body } = call;
  const product = productWith(exchange, textField(body, 'productId'));
  if (!product || body.symbol !== product.coin) throw badParameter('productId');
  if (body.positionId && positionWith(call, body.positionId).product !== product)
    throw badParameter('positionId');
  const amount = decimalField(body, 'applyQuantity');
  const isAuto = body.autoSubscribe === true;
  const position = subscribe(exchange, account, { product, amount, reinvests: isAuto });
  if (isFlexible(product) && isAuto !== isAutomatic(exchange, account, product.coin))
    setAutoSubscription(exchange, account, product.coin, isAuto);
  return earnPositionRecord(call, position);
}

function redeemFrom(call: SignedInCall, item: Record<string, unknown>) {
  const { exchange, account } = call;
  const position = positionWith(call, item.positionId);
  const asked = decimalField(item, 'redeemAmount');
  return { position, amount: redeem(exchange, account, { position, amount: asked }) };
}

let lastAction = 0;

/** Redeems one item of a batch. If it is refused, the other items are still redeemed. */
function redeemItem(call: SignedInCall, item: Record<string, unknown>) {
  lastAction += 1;
  const known = { positionId: item.positionId, actionId: lastAction };
  try {
    const { position, amount } = redeemFrom(call, item);
    return {
      ...known,
      productName: inLanguage(call, nameOf(position.product)),
      redeemAmount: amount.toString(),
      status: call.exchange.scenario === SLOW_SCENARIO ? 'PENDING' : 'SUCCESS',
      errorCode: '',
      errorMessage: '',
    };
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    return {
      ...known,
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
  const results = items.map((item) => redeemItem(call, Object(item)));
  return { consistencyId: `R${lastAction}`, results };
}

const changes = (path: string, handle: (call: SignedInCall) => unknown) =>
  forSignedIn('POST', `/api/earn/${path}`, handle);

export const actionRoutes: readonly Route[] = [
  changes('position/apply', apply),
  changes('position/redeem', (call) => void redeemFrom(call, call.body)),
  changes('position/batch-redeem', redeemBatch),
  changes('auto-subscribe/config', configure),
];
