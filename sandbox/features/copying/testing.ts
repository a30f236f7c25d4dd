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
  const day = await startFuturesTestExchange();
  const { server } = day;

  const accountOf = (uid: string) => {
    const account = server.exchange().accounts.find(uid);
    if (!account) throw new Error(`Unknown account: ${uid}`);
    return account;
  };
  const ask = (path: string, body?: object, uid = FOLLOWER) =>
    server.request(`follow/${path}`, body, uid);

  /**
   * Places a limit order of the lead trader and moves the market across it, so that the order is
   * filled at exactly `price`.
   */
  async function lead(price: number, volume: string, more: object = {}) {
    const tick = 'side' in more ? -5 : 5;
    day.setPrice(price + tick);
    const order = { ...MARKET_BUY, type: 1, price, volume, ...more };
    const { code, msg } = await server.request('futures/api/order/order_create', order, LEADER);
    if (code !== '0') throw new Error(msg);
    day.setPrice(price - tick);
  }

  return {
    ...day,
    ask,
    lead,
    begin(at?: number) {
      day.reset(at);
      day.setPrice(60_000);
      server.exchange().ledger.move({
        account: accountOf(LEADER),
        wallet: 'futures',
        coin: 'USDT',
        amount: new Decimal(7000),
        kind: 'gift',
        isPayment: true,
      });
    },
    letLead: (profitShare = 10) =>
      beginScenario(server.exchange(), 'copied trader', { amount: 0, profitShare }),
    sell: (price: number, volume: string) => lead(price, volume, { open: 'CLOSE', side: 'SELL' }),
    copy: (followAmount: string, more: object = {}) =>
      ask('follower/apply', { ...COPY_TERMS, followAmount, ...more }),
    dataOf: (path: string, body?: object, uid = FOLLOWER) =>
      server.requestData(`follow/${path}`, body, uid),
    spotOf: (uid: string) =>
      totalOf(
        server
          .exchange()
          .ledger.balanceOf({ account: accountOf(uid), wallet: 'spot', coin: 'USDT' }),
      ),
  };
}
