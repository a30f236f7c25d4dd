import { HOUR, MINUTE } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import type { Scenario } from '../../scenarios/Scenario';
import { historyWriter } from '../assets/historyWriter';
import { findPaymentMethod, OFFERS } from './offers';
import { PurchaseOrder, purchaseOrdersOf } from './PurchaseOrder';
import { quotePurchase } from './purchase';

/** Enough for more than two pages of ten in each list. */
const ROUNDS = 25;

const manyOrders: Scenario = {
  name: 'coins bought for money',
  about:
    'Adds three pages of coin purchases, in every state, to an account: { "email": "demo@tembix.test" }.',
  begin(exchange, options) {
    const account = accountFromOptions(exchange, options);
    const method = findPaymentMethod('USD', '10001');
    if (!method) return;
    const orders = purchaseOrdersOf(exchange, account);
    const { pay: recordDeposit } = historyWriter(exchange, account);
    const addOrder = (round: number, time: number) => {
      const offer = OFFERS[round % 5] ?? OFFERS[0];
      if (!offer) throw new Error('There are no offers to buy');
      const purchase = { method, offer, amount: new Decimal(100 + round) };
      const { price } = quotePurchase(exchange, purchase, 'preview');
      const order = new PurchaseOrder(
        purchase,
        price,
        `https://m.tembix.test/`,
        time,
        orders.length,
      );
      orders.push(order);
      return order;
    };
    for (let round = ROUNDS; round > 0; round--) {
      const time = exchange.now() - round * HOUR;
      addOrder(round, time - MINUTE);
      const paidOrder = addOrder(round, time);
      paidOrder.completeAt(time);
      recordDeposit(time, 'DEPOSIT', paidOrder.purchase.offer.coin, paidOrder.quote.quantity);
    }
    for (let round = ROUNDS; round > 0; round--) {
      const unpaidOrder = addOrder(round, exchange.now() - round * 1000);
      if (round % 5 === 0) unpaidOrder.pay(exchange, account);
    }
  },
};

export const buyingScenarios: readonly Scenario[] = [
  manyOrders,
  {
    name: 'closed provider',
    about: 'The provider that sells coins for money is closed.',
    begin({ conditions }) {
      conditions.isProviderClosed = true;
    },
  },
];
