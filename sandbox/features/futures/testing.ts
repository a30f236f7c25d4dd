import { Decimal } from '@/lib/decimal';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import { startTestExchange } from '../../testing';
import { type FuturesAccount, futuresAccountOf } from './FuturesAccount';
import { movePrice } from './movePrice';
import { OrderKind } from './orders/FuturesOrder';

/** Body of a market buy order for contract 1 (`BTCUSDT`). Tests add `volume`, in USDT. */
export const MARKET_BUY = {
  contractId: 1,
  positionType: 1,
  open: 'OPEN',
  side: 'BUY',
  leverageLevel: 20,
  price: 0,
  type: OrderKind.market,
};

/** Starts a test exchange whose clock and prices stand still until the test moves them. */
export async function startFuturesTestExchange() {
  const noon = Date.UTC(2026, 4, 20, 12);
  let now = noon;
  const server = await startTestExchange({ seed: 4, now: () => now });
  const contractNamed = (symbol: string) => {
    const contract = server.exchange().markets.find('futures', symbol);
    if (!contract) throw new Error(`Unknown contract: ${symbol}`);
    return contract;
  };

  const request = (path: string, body: object = {}, headers?: object) =>
    server.request(`futures/api/${path}`, body, undefined, headers);

  const placeOrder = (body: object) =>
    request('order/order_create', { ...MARKET_BUY, type: OrderKind.limit, ...body });

  return {
    server,
    request,
    placeOrder,
    reset(at = noon) {
      now = at;
      server.reset();
    },
    setTime(time: number) {
      now = time;
    },
    /** Futures account of the first demo account, with 3,000 USDT to trade with. */
    futuresAccount: (): FuturesAccount =>
      futuresAccountOf(server.exchange(), accountFromOptions(server.exchange(), {})),
    setPrice(
      price: number,
      options: { isMark?: boolean; seconds?: number } = {},
      symbol = 'BTCUSDT',
    ) {
      movePrice(server.exchange(), contractNamed(symbol), new Decimal(price), options);
    },
    /** Sets the margin mode for `BTCUSDT`. */
    setMarginMode: ({ isIsolated = false, isSeparate = false }) =>
      request('user/margin_model_edit_v2', {
        contractId: 1,
        marginModel: isIsolated ? 2 : 1,
        mergeSplitFlag: isSeparate ? 2 : 1,
      }),
    /** Returns the record of the futures account in USDT. */
    async usdtAccount() {
      const { data } = await request('position/get_assets_list');
      return data.accountList[0];
    },
    async positions() {
      return (await request('position/get_assets_list')).data.allPositionList;
    },
    async openOrders() {
      return (await request('order/current_order_list', { type: 1, page: 1, limit: 100 })).data
        .orderList;
    },
    async triggers() {
      return (await request('order/trigger_order_list')).data.trigOrderList;
    },
  };
}
