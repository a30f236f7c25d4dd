import { afterAll, beforeEach, expect, test } from 'vitest';
import { HOUR, MINUTE } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { isRefunded, WITHDRAWAL_STATUS } from '@/lib/withdrawals';
import type { Account } from '../accounts';
import { copiesOf } from '../features/copying/copies/Copy';
import { COPY_TERMS, LEADER } from '../features/copying/testing';
import { type Side, spentCoin } from '../features/spot/SpotOrder';
import { spotOrdersOf } from '../features/spot/SpotOrders';
import {
  cancelOutgoingPayment,
  createOutgoingPayment,
  outgoingPaymentsOf,
} from '../features/withdrawals/outgoingPayments';
import { Refusal } from '../http/route';
import { randomFrom } from '../markets/random';
import { beginScenario } from '../scenarios';
import { startTestExchange } from '../testing';
import { totalOf, WALLETS } from './Ledger';
import { sumOf } from './sumOf';

const server = await startTestExchange({ seed: 4, now: () => Date.UTC(2026, 4, 20, 12) });
beforeEach(() => server.reset());
afterAll(() => server.close());

/** Random actions of users and of the market. Many of them are refused. */
function operations(random: () => number) {
  const exchange = server.exchange();
  const { accounts, clock, markets, now } = exchange;
  const spotOrders = spotOrdersOf(exchange);
  const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)] as Item;
  const randomAccount = () => pick(accounts.all());
  const randomAmount = (max: number) => (random() * max + 0.01).toFixed(2);
  const priceNear = (price: number) => price * (0.97 + random() * 0.06);

  return {
    orderSpot() {
      const pair = pick(markets.all('spot').slice(0, 8));
      const price = new Decimal(
        priceNear(pair.pricePath.priceAt(now())).toFixed(pair.priceDecimals),
      );
      const volume = new Decimal((1000 / pair.typicalPrice).toFixed(pair.volumeDecimals));
      const side = pick<Side>(['BUY', 'SELL']);
      spotOrders.place(randomAccount(), { pair, side, volume, price: pick([price, price, null]) });
    },
    cancelOrder() {
      const { uid } = randomAccount();
      const [order] = spotOrders.ordersOf(uid);
      if (order) spotOrders.cancel(uid, order.id);
    },
    sendCoins() {
      const payer = randomAccount();
      const payee = accounts.all().find((account) => account !== payer) ?? payer;
      const to = pick([
        { target: { coin: 'USDT', network: 'TRC20', address: 'T', memo: '' } },
        { payee: { account: payee, accountType: 'uid', identifier: payee.uid } },
      ]);
      const sum = { coin: 'USDT', amount: new Decimal(randomAmount(900)), fee: new Decimal(1) };
      createOutgoingPayment(exchange, payer, { ...sum, to, wasVerified: true, remark: '' });
    },
    cancelLastWithdrawal() {
      const account = randomAccount();
      const last = outgoingPaymentsOf(exchange, account).at(-1);
      if (last) cancelOutgoingPayment(exchange, account, last);
    },
    setWithdrawalResult: () =>
      beginScenario(exchange, 'withdrawals', { end: pick(['done', 'failed', 'refused']) }),
    transfer() {
      const transferType = pick(['wallet_to_contract', 'contract_to_wallet']);
      const body = { transferType, coinSymbol: 'USDT', amount: randomAmount(1500) };
      return server.request('spot/api/contract/co_transfer', body, randomAccount().uid);
    },
    orderFutures() {
      const order = { open: pick(['OPEN', 'OPEN', 'CLOSE']), side: pick(['BUY', 'SELL']) };
      const settings = { positionType: 1, leverageLevel: 20, type: 2, price: 0 };
      const body = {
        ...order,
        ...settings,
        contractId: pick([1, 2]),
        volume: pick(['90', '9000']),
      };
      return server.request('futures/api/order/order_create', body, randomAccount().uid);
    },
    /** The first demo account starts, changes and ends copies of the second one. */
    copy() {
      const [path, body] = pick([
        ['follower/apply', { followAmount: randomAmount(900) }],
        ['follower/apply', { followAmount: randomAmount(900) }],
        ['follower/update-follow-amount', { amount: randomAmount(400), updateType: pick([1, 2]) }],
        ['follower/cancel', {}],
      ] as const);
      return server.request(`follow/${path}`, { ...COPY_TERMS, ...body });
    },
    setShare() {
      const profitShareRatio = pick(['0', '10', '30']);
      return server.request('follow/leader/profit-share/update', { profitShareRatio }, LEADER);
    },
    movePrice() {
      const price = priceNear(
        markets.find('futures', 'BTCUSDT')?.pricePath.priceAt(now()) ?? 0,
      ).toFixed(2);
      beginScenario(exchange, 'price run', { symbol: 'BTCUSDT', price });
    },
    invest() {
      const product = { productId: pick(['1001', '1002', '1003']), symbol: 'USDT' };
      const body = {
        ...product,
        applyQuantity: randomAmount(900),
        autoSubscribe: pick([true, false]),
      };
      return server.request('api/earn/position/apply', body, randomAccount().uid);
    },
    async redeem() {
      const { uid } = randomAccount();
      const [position] = await server.requestData('api/earn/position/list', null, uid);
      const body = { positionId: position?.positionId, redeemAmount: randomAmount(400) };
      return server.request('api/earn/position/redeem', body, uid);
    },
    passTime: () => clock.advance(pick([MINUTE, HOUR, 9 * HOUR])),
  };
}

/**
 * Checks that each balance is the sum of its records, and that frozen money belongs to an open
 * order or a pending withdrawal.
 */
function checkBalances(account: Account) {
  const { ledger } = server.exchange();
  const orders = spotOrdersOf(server.exchange())
    .ordersOf(account.uid)
    .filter(({ isOpen }) => isOpen);
  const pendingPayments = outgoingPaymentsOf(server.exchange(), account).filter(
    ({ status }) => !isRefunded(status) && status !== WITHDRAWAL_STATUS.completed,
  );
  for (const wallet of WALLETS) {
    for (const [coin, balance] of ledger.coinsIn(account, wallet)) {
      const records = ledger
        .recordsOf(account)
        .filter((record) => record.wallet === wallet && record.coin === coin);
      const recordedSum = sumOf(records, ({ amount }) => amount);
      expect(String(totalOf(balance))).toBe(String(recordedSum));
      expect(balance.free.gte(ledger.available({ account, wallet, coin }))).toBe(true);
      expect(balance.free.lt(0)).toBe(false);
      if (wallet !== 'spot') continue;
      const inOrders = sumOf(
        orders.filter((order) => spentCoin(order) === coin),
        ({ frozen }) => frozen,
      );
      const inWithdrawals = sumOf(
        pendingPayments.filter((payment) => payment.coin === coin),
        ({ amount, fee }) => amount.plus(fee),
      );
      expect(String(balance.frozen)).toBe(String(inOrders.plus(inWithdrawals)));
    }
  }
}

/** Checks that payments and profits of each copy add up to its current value. */
function checkCopies(account: Account) {
  for (const copy of copiesOf(server.exchange(), account)) {
    checkBalances(copy.account);
    const records = server.exchange().ledger.recordsOf(copy.account);
    const paidIn = sumOf(
      records.filter(({ isExcludedFromProfit }) => isExcludedFromProfit),
      ({ amount }) => amount,
    );
    const net = copy.realised.plus(copy.unrealised).minus(copy.profitShare);
    expect(String(paidIn.plus(net))).toBe(String(copy.balance.plus(copy.unrealised)));
    if (!copy.isRunning) expect(String(copy.balance)).toBe('0');
  }
}

test.each([1, 2, 3])('keeps balances consistent over random actions (%i)', async (seed) => {
  const random = randomFrom(seed);
  const actions = Object.values(operations(random));
  beginScenario(server.exchange(), 'copied trader', {});
  for (let step = 0; step < 150; step++) {
    try {
      await actions[Math.floor(random() * actions.length)]?.();
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
    }
    for (const account of server.exchange().accounts.all()) {
      checkBalances(account);
      checkCopies(account);
    }
  }
});
