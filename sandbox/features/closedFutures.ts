/*
 * Answers a signed-in client's futures requests from the ledger alone. The asset list turns the
 * USDT held in the futures wallet into one account entry, with profit, margin and bonus figures
 * fixed at zero. The private channels need no account data: their snapshots are empty lists, or
 * null for leverage.
 */
import type { DescMessage } from '@bufbuild/protobuf';
import {
  FutureApiOrderListSchema,
  FutureApiTriggerListSchema,
  PositionSubSchema,
} from '@/net/schema/generated/stream_pb';
import { forSignedIn, type SignedInCall } from '../http/route';
import { totalOf } from '../ledger/Ledger';
import { pricesAt, valuation } from '../ledger/prices';
import { message } from '../streams/payload';
import type { SandboxFeature } from './Feature';

/**
 * Returns a function, so the message is built anew for each snapshot and not once when the routes
 * are defined. The count of 0 has to agree with the empty lists passed in.
 */
const empty = (schema: DescMessage, json: Record<string, never[]>) => () =>
  message(schema, { count: 0, ...json });

/** One account for each margin coin. */
function assets({ exchange, account }: SignedInCall) {
  const held = exchange.ledger.of({ account, wallet: 'futures', coin: 'USDT' });
  // Total and free amounts differ by what is frozen, so balance fields take the total and fields
  // about spendable money take the free part.
  const total = totalOf(held).toString();
  const free = held.free.toString();
  // Values the total, frozen money included, at the prices of this moment. The USDT figure is also
  // reported as the USDC total.
  const { btc, usdt } = valuation(totalOf(held), pricesAt(exchange, exchange.now()));
  return {
    accountList: [
      {
        symbol: 'USDT',
        originalCoin: 'USDT',
        coinFullName: 'Tether',
        walletBalance: total,
        walletBalanceForDisplay: total,
        totalAmount: total,
        accountNormal: free,
        canUseAmount: free,
        availableAmount: free,
        availableForOpen: free,
        lockAmount: held.frozen.toString(),
        unRealizedAmount: '0',
        realizedAmount: '0',
        totalMargin: '0',
        totalMarginRate: '0',
        isolateMargin: '0',
        principal: total,
        availableBonus: '0',
        occupiedAmount: '0',
        superTrialUnbookedAmount: '0',
      },
    ],
    positionList: [],
    totalBalance: btc,
    totalBalanceUsdt: usdt,
    totalBalanceUsdc: usdt,
    todayProfitLoss: 0,
    todayProfitLossRate: 0,
  };
}

/** What clients ask of a futures account in which nothing can be traded yet. */
export const closedFutures: SandboxFeature = {
  routes: [
    forSignedIn('POST', '/futures/api/position/get_assets_list', assets),
    forSignedIn('GET', '/futures/api/api/bonus/get_active_bonus', () => null),
  ],
  privateChannels: [
    {
      market: 'futures',
      name: 'order',
      snapshot: empty(FutureApiOrderListSchema, { orderList: [] }),
    },
    {
      market: 'futures',
      name: 'order_trigger',
      snapshot: empty(FutureApiTriggerListSchema, { trigOrderList: [] }),
    },
    {
      market: 'futures',
      name: 'position',
      // Built directly because this message is given no count, which the helper above would add.
      snapshot: () => message(PositionSubSchema, { allPositionList: [] }),
    },
    { market: 'futures', name: 'leverage', snapshot: () => null },
  ],
};
