/*
 * Connects the earn feature to the sandbox exchange. At the start, the first account gets
 * backdated positions, and the regular interest run then fills in their past. From then on, due
 * interest is paid before idle coins are subscribed. Nothing is stored here: positions, consent
 * and ledger records are kept per exchange.
 */
import { DAY } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import type { Exchange } from '../../Exchange';
import { forSignedIn } from '../../http/route';
import { ZERO } from '../../ledger/sumOf';
import type { SandboxFeature } from '../Feature';
import { actionRoutes } from './actions';
import { autoSubscriptionStates, subscribeIdleCoins } from './autoSubscription';
import { bannerRoutes } from './banners';
import { consentOf, consentRoutes } from './consent';
import { payInterest } from './interest';
import { positionRoutes } from './positionResponses';
import { lockedAmount, openPosition } from './positions';
import { productRoutes } from './productResponses';
import { productsOf } from './products';
import { questionRoutes } from './questions';
import { recordRoutes } from './records';
import { earnScenarios } from './scenarios';

/**
 * Positions of the first demo account: one with a month of interest, and one whose term ends in two
 * or three days.
 */
const DEMO_FUNDS = [
  { lockPeriod: 0, amount: 1000, days: 30 },
  { lockPeriod: 7, amount: 500, days: 5 },
];

function giveDemoFunds(exchange: Exchange) {
  const [account] = exchange.accounts.all();
  if (!account) return;
  consentOf(exchange, account).isGiven = true;
  for (const { lockPeriod, amount, days } of DEMO_FUNDS) {
    const product = productsOf(exchange).find((candidate) => candidate.lockPeriod === lockPeriod);
    if (!product) continue;
    const time = exchange.now() - days * DAY;
    // The new position is empty, because its amount is the sum of its ledger records. The gift
    // below fills it through `reference`, and needs the same past time: flexible interest follows
    // the lowest balance of each day, so a gift dated now would earn nothing for the days before.
    const { id } = openPosition(exchange, account, { product, time });
    const moveFields = {
      account,
      wallet: 'earn',
      coin: product.coin,
      reference: id,
      time,
    } as const;
    exchange.ledger.move({
      ...moveFields,
      kind: 'gift',
      isExcludedFromProfit: true,
      amount: new Decimal(amount),
    });
  }
  // Must follow the gifts, since `paidUntil` moves past elapsed days even if their balance was
  // zero.
  payInterest(exchange);
}

/** Products that pay interest on the user's coins. */
export const earn: SandboxFeature = {
  begin: giveDemoFunds,
  everySecond(exchange) {
    payInterest(exchange);
    subscribeIdleCoins(exchange);
  },
  // Only fixed positions are reserved: with 1000 flexible and 500 fixed in one coin, this returns
  // 500.
  reserved: (exchange, account, wallet, coin) =>
    wallet === 'earn' ? lockedAmount(exchange, account, coin) : ZERO,
  routes: [
    ...consentRoutes,
    ...productRoutes,
    ...bannerRoutes,
    ...questionRoutes,
    ...positionRoutes,
    ...actionRoutes,
    ...recordRoutes,
    forSignedIn('GET', '/api/earn/auto-subscribe/list/status', autoSubscriptionStates),
  ],
  scenarios: earnScenarios,
};
