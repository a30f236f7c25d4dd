import { externalServicePage } from '../../http/externalServicePage';
import { refusals } from '../../http/refusals';
import { type Call, get, Redirect, type Route } from '../../http/route';
import { PROVIDER } from './offers';
import { type PurchaseOrder, purchaseOrdersOf } from './PurchaseOrder';
import { quotePurchase } from './purchase';

const PATH = '/outside/payments';

/** Returns the URL of the payment page, which is on the provider's own host. */
export const paymentPageUrl = ({ token }: PurchaseOrder, { headers }: Call) =>
  `http://${String(headers.host).replace(/^[a-z]+\./, 'pay.')}${PATH}/${token}`;

function findOrder({ exchange, params }: Call) {
  for (const account of exchange.accounts.all()) {
    const order = purchaseOrdersOf(exchange, account).find(({ token }) => token === params.token);
    if (order) return { account, order };
  }
  throw refusals.notFound();
}

/** Payment pages of the provider. They require no sign-in, only the token of the order. */
export const providerPageRoutes: readonly Route[] = [
  get(`${PATH}/:token`, (call) => {
    const { order } = findOrder(call);
    const { method, offer, amount } = order.purchase;
    const back = ['Back to the exchange', order.returnUrl] as const;
    if (order.stateAt(call.exchange.now()) !== 'unpaid') {
      return externalServicePage(PROVIDER.name, 'This order is closed.', [back]);
    }
    const money = `${amount} ${method.currency}`;
    const { price, quantity } = quotePurchase(call.exchange, order.purchase, 'final');
    const text = `${money} buy ${quantity} ${offer.coin} at ${price} ${method.currency}.`;
    return externalServicePage(PROVIDER.name, text, [
      [`Pay ${money}`, `${PATH}/${order.token}/pay`],
      ['Use a card that is declined', `${PATH}/${order.token}/decline`],
      back,
    ]);
  }),
  get(`${PATH}/:token/pay`, (call) => {
    const { account, order } = findOrder(call);
    order.pay(call.exchange, account);
    return new Redirect(order.returnUrl);
  }),
  get(`${PATH}/:token/decline`, (call) => {
    const { order } = findOrder(call);
    order.decline();
    return new Redirect(order.returnUrl);
  }),
];
