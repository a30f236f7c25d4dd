import { Decimal } from '@/lib/decimal';
import { totalOf } from '../../ledger/Ledger';
import { beginScenario } from '../../scenarios';
import { MARKET_BUY, startFuturesTestExchange } from '../futures/testing';

export const LEADER = '10000002';
export const FOLLOWER = '10000001';

/** Fields of the request that starts a copy, except for the amount. */
export const COPY_TERMS = {
  leaderUid: LEADER,
  followMode: 'SMART_MODE',
  followPairs: ['ALL'],
  cancelPairs: [],
  autoFollowNewPairs: false,
  takeProfitRatio: 0,
  stopLossRatio: 0,
};

/**
 * Starts a test exchange for copy trading. The lead trader is the second demo account, with 10,000
 * USDT to trade with.
 */
export async function startCopyingTestExchange() {
  const testExchange = await startFuturesTestExchange();
  const { server } = testExchange;

  const accountOf = (uid: string) => {
    const account = server.exchange().accounts.find(uid);
    if (!account) throw new Error(`Unknown account: ${uid}`);
    return account;
  };
  const requestCopying = (path: string, body?: object, uid = FOLLOWER) =>
    server.request(`follow/${path}`, body, uid);

  /**
   * Places a limit order of the lead trader and moves the market across it, so that the order is
   * filled at exactly `price`.
   */
  async function tradeAsLeader(price: number, volume: string, overrides: object = {}) {
    // Only sell orders have `side` in `overrides`. They are placed above the market price.
    const offset = 'side' in overrides ? -5 : 5;
    testExchange.setPrice(price + offset);
    const order = { ...MARKET_BUY, type: 1, price, volume, ...overrides };
    const { code, msg } = await server.request('futures/api/order/order_create', order, LEADER);
    if (code !== '0') throw new Error(msg);
    testExchange.setPrice(price - offset);
  }

  return {
    ...testExchange,
    requestCopying,
    tradeAsLeader,
    begin(at?: number) {
      testExchange.reset(at);
      testExchange.setPrice(60_000);
      // The demo account already has 3,000 USDT in its futures account.
      server.exchange().ledger.move({
        account: accountOf(LEADER),
        wallet: 'futures',
        coin: 'USDT',
        amount: new Decimal(7000),
        kind: 'gift',
        isExcludedFromProfit: true,
      });
    },
    makeLeader: ({ profitShare = 10 } = {}) =>
      beginScenario(server.exchange(), 'copied trader', { amount: 0, profitShare }),
    sellAsLeader: (price: number, volume: string) =>
      tradeAsLeader(price, volume, { open: 'CLOSE', side: 'SELL' }),
    startCopy: (followAmount: string, overrides: object = {}) =>
      requestCopying('follower/apply', { ...COPY_TERMS, followAmount, ...overrides }),
    requestCopyingData: (path: string, body?: object, uid = FOLLOWER) =>
      server.requestData(`follow/${path}`, body, uid),
    spotBalanceOf: (uid: string) =>
      totalOf(
        server
          .exchange()
          .ledger.balanceOf({ account: accountOf(uid), wallet: 'spot', coin: 'USDT' }),
      ),
  };
}
