import { readReturnUrl } from '../../http/externalServicePage';
import { inLanguage, type ServerText } from '../../http/inLanguage';
import { badParameter, decimalField, optionalText } from '../../http/readBody';
import { readPage } from '../../http/readPage';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { mayDeposit } from '../identity/identityOf';
import { PROVIDER } from './offers';
import { PurchaseOrder, type PurchaseOrderState, purchaseOrdersOf } from './PurchaseOrder';
import { paymentPageUrl } from './providerPage';
import { readPurchase } from './purchase';

const STATE_TEXTS: Readonly<Record<PurchaseOrderState, ServerText>> = {
  unpaid: { en: 'Awaiting payment', zh: '待支付' },
  arriving: { en: 'Paid, coins on their way', zh: '已支付，发币中' },
  completed: { en: 'Completed', zh: '已完成' },
  cancelled: { en: 'Canceled', zh: '已取消', as: 'Canceled purchase' },
};

const BUY_TEXT: ServerText = { en: 'Buy', zh: '买入' };
const THIRD_PARTY = 2;

/**
 * Expects `{ side, cryptoCurrency, network, fiatCurrency, amount, depositType: 2, price,
 * payWayCode, redirectUrl }`.
 */
export function placeOrder(call: SignedInCall) {
  const { exchange, account, body } = call;
  const purchase = readPurchase(call, { coin: 'cryptoCurrency', currency: 'fiatCurrency' });
  if (body.depositType !== THIRD_PARTY) throw badParameter('depositType');
  if (!account.email) throw refusals.emailNeeded();
  if (!mayDeposit(exchange, account)) throw refusals.depositsNeedIdentity();
  const orders = purchaseOrdersOf(exchange, account);
  const returnUrl = readReturnUrl(body, 'redirectUrl');
  const price = decimalField(body, 'price');
  const order = new PurchaseOrder(purchase, price, returnUrl, exchange.now(), orders.length);
  orders.push(order);
  return { orderNo: order.sequence, payUrl: paymentPageUrl(order, call) };
}

/** Returns the orders in the given states, latest first. */
function listOrders(call: SignedInCall, states: readonly PurchaseOrderState[]) {
  const { exchange, account, body } = call;
  const coin = optionalText(body, 'coinSymbol');
  const orders = purchaseOrdersOf(exchange, account)
    .filter((order) => states.includes(order.stateAt(exchange.now())))
    .filter(({ purchase }) => !coin || purchase.offer.coin === coin)
    .toReversed();
  const orderList = readPage(body)
    .of(orders)
    .map((order) => recordOf(order, call));
  return { count: orders.length, orderList };
}

export const listUnfinishedOrders = (call: SignedInCall) =>
  listOrders(call, ['unpaid', 'arriving']);

export const listCompletedOrders = (call: SignedInCall) =>
  listOrders(call, call.body.isShowCanceled === true ? ['completed', 'cancelled'] : ['completed']);

function recordOf(order: PurchaseOrder, call: SignedInCall) {
  const { quote, sequence, time } = order;
  const { method, offer, amount } = order.purchase;
  return {
    sequence,
    side: 'BUY',
    type: inLanguage(call, BUY_TEXT),
    orderType: THIRD_PARTY,
    status_text: inLanguage(call, STATE_TEXTS[order.stateAt(call.exchange.now())]),
    ctime: time,
    coinSymbol: offer.coin,
    payCoin: method.currency,
    price: quote.price.toString(),
    volume: quote.quantity.toString(),
    totalPrice: quote.spent.toString(),
    thirdPartyFee: quote.providerFee.toString(),
    withdrawGasFee: quote.networkFee.toString(),
    totalAmount: amount.toString(),
    nickName: call.account.nickName,
    realName: PROVIDER.name,
  };
}
