/*
 * Fills a sandbox exchange with made-up lead traders who have a past and go on trading. Creating
 * them registers each as a leader, pays in a starting balance and replays about half a year of
 * trades along the price path. Looking up leaders triggers this creation; the periodic call
 * doesn't, and afterwards it lets active traders open or close a position at random intervals.
 * Each trader has its own random generator, seeded from its uid, from which its figures and trades
 * are drawn.
 */
import { DAY, HOUR, MINUTE } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import type { Account } from '../../../accounts';
import type { Exchange } from '../../../Exchange';
import { type Random, randomFrom, seedOf } from '../../../markets/random';
import { lastPriceOf } from '../../futures/contracts';
import { type FuturesAccount, openFuturesAccountWithoutUser } from '../../futures/FuturesAccount';
import { OrderKind } from '../../futures/orders/FuturesOrder';
import type { OrderEntry } from '../../futures/orders/newOrder';
import { defineExchangeState } from '../../state';
import { usdtEquityOf } from '../copies/Copy';
import { closeNow, tradeAt } from '../tradeAt';
import {
  addApplicant,
  beginToLead,
  type Leader,
  leadersOf,
  type SimulatedFollower,
} from './Leader';

/** Enough lead traders for three pages of the list. */
const NAMES = [
  ...['Northwind', 'SlowAndSteady', '趋势猎人', 'Mira', 'DeltaFox', 'OrcaCapital', '稳健小王'],
  ...['Basis Point', 'Kestrel', 'LunaTide', '量化阿杰', 'Sable', 'GridWalker', 'Ferro'],
  ...['Halcyon', '日内短线', 'Ember', 'QuietMoney', 'Tundra', 'Marlow', '波段大师'],
  ...['Pico', 'Iron Condor', 'Saffron', 'Zenith', '不追高'],
];
const INTROS = [
  'Trend following on large coins, with small positions and a stop for each.',
  '只做主流币，轻仓顺势，严格止损。',
  'Short swings, closed within days. No averaging down.',
  '日线级别波段，盈亏比优先。',
];
const FACES = ['Cat', 'Dog', 'Bird', 'Fish', 'Rabbit', 'Squirrel', 'Turtle', 'Snail'];
const SYMBOLS = ['BTCUSDT', 'ETHUSDT', 'SOLUSDT', 'XRPUSDT', 'DOGEUSDT'];
const FIRST_UID = 20_000_001;
const HISTORY = 180 * DAY;
/** Average time between two trades of a simulated trader. */
const PAUSE_MS = 15 * MINUTE;

interface Trader {
  readonly leader: Leader;
  readonly random: Random;
  /** Probability of guessing the direction of the price correctly. */
  readonly skill: number;
  /** Value of a position as a fraction of the trader's equity. */
  readonly boldness: number;
  next: number;
}

const below = (random: Random, most: number) => Math.floor(random() * most);
const pick = <Item>(random: Random, items: readonly Item[]) =>
  items[below(random, items.length)] as Item;

const tradersOf = defineExchangeState('traders who trade by themselves', (exchange) =>
  NAMES.map((nickName, index) => makeTrader(exchange, nickName, index)),
);

/**
 * Asks without calling `tradersOf`, which would create the traders. They are created together, so
 * the first one stands for the rest.
 */
const isMade = (exchange: Exchange) => leadersOf(exchange).has(String(FIRST_UID));

function makeTrader(exchange: Exchange, nickName: string, index: number): Trader {
  const uid = String(FIRST_UID + index);
  // Each draw moves the generator on. Adding, removing or reordering draws therefore changes the
  // later values of this trader, its trade history included.
  const random = randomFrom(seedOf('trader', uid));
  const account: Account = { uid, email: '', nickName, features: new Map() };
  const futuresAccount = openFuturesAccountWithoutUser(exchange, account);
  const begin = exchange.now() - HISTORY;
  // Whole thousands, from 2,000 to 50,000 USDT.
  const money = new Decimal(Math.round(2 + random() * 48) * 1000);
  // Dated a day before the trader begins to lead, so that the money precedes the first trade.
  const gift = { kind: 'gift', isPayment: true, time: begin - DAY } as const;
  exchange.ledger.move({ account, wallet: 'futures', coin: 'USDT', amount: money, ...gift });

  const leader = addApplicant(exchange, account, {
    nickName,
    intro: INTROS[index % INTROS.length] ?? '',
    avatar: `${FACES[index % FACES.length]}.svg`,
  });
  leader.since = begin;
  beginToLead(leader);
  leader.profitShare = below(random, 7) * 5;
  leader.minAmount = pick(random, ['10', '50', '100', '500']);
  leader.maxFollowers = pick(random, [20, 50, 100, 200]);
  // The padding keeps the ids apart: follower 11 of trader 1 is `111` and follower 1 of trader 11
  // is `1101`. Without it, both would be `111`.
  leader.formerFollowers = Array.from({ length: below(random, 24) }, (_, number) =>
    formerFollower(exchange, random, `${index}${String(number).padStart(2, '0')}`),
  );
  // Skill lies between 0.4 and 0.7, so some traders are wrong more often than right. Boldness can
  // exceed 1: a position may be worth up to 1.2 times the equity.
  const trader = {
    leader,
    random,
    skill: 0.4 + random() * 0.3,
    boldness: 0.2 + random(),
    next: exchange.now() + random() * PAUSE_MS,
  };
  playHistory(trader, futuresAccount, begin);
  return trader;
}

function formerFollower(exchange: Exchange, random: Random, number: string): SimulatedFollower {
  // At most 171 days ago, so nobody followed before the trader began to lead 180 days ago.
  const since = exchange.now() - below(random, 0.95 * HISTORY);
  const until = random() < 0.25 ? since + below(random, exchange.now() - since) : null;
  const principal = Math.round(1 + random() * 60) * 50;
  return {
    uid: `3${number.padStart(7, '0')}`,
    nickName: `User-${number}`,
    since,
    until,
    principal,
  };
}

/** Fills the trade history with positions that lasted hours or days, one after the other. */
function playHistory(trader: Trader, futuresAccount: FuturesAccount, begin: number) {
  const { random, skill } = trader;
  // The account's clock is replaced while the history plays. `finally` puts it back even if a
  // trade throws; otherwise the account would stay in the past.
  const { now } = futuresAccount;
  const end = now();
  try {
    for (let time = begin + below(random, 3 * DAY); ; ) {
      const length = Math.ceil(2 + random() * 60) * HOUR;
      // A position that would close at or after the present isn't opened, so the history leaves
      // none open.
      if (time + length >= end) break;
      const contract = contractNamed(futuresAccount, pick(random, SYMBOLS));
      // Looks ahead to the closing price. With a skill of 0.6, the trader takes the winning
      // direction in 60 percent of cases and the opposite one in the others.
      const rises = contract.pricePath.priceAt(time + length) > contract.pricePath.priceAt(time);
      // The function reads `time` when it is called. The position opens at `time`; after `length`
      // is added, the same clock shows the moment of closing.
      futuresAccount.now = () => time;
      openOne(trader, contract, random() < skill ? rises : !rises);
      time += length;
      for (const position of [...futuresAccount.positions]) closeNow(futuresAccount, position);
      time += Math.ceil(random() * 120) * HOUR;
    }
  } finally {
    futuresAccount.now = now;
  }
}

function contractNamed({ exchange }: FuturesAccount, symbol: string) {
  const contract = exchange.markets.find('futures', symbol);
  if (!contract) throw new Error(`Unknown contract: ${symbol}`);
  return contract;
}

function openOne({ leader, boldness }: Trader, contract: OrderEntry['contract'], buys: boolean) {
  const { futuresAccount } = leader;
  const price = lastPriceOf(contract, futuresAccount.now());
  // For example, an equity of 10,000 USDT, a boldness of 0.5, a price of 50,000 and a unit of
  // 0.001 give 5,000 / 50,000 / 0.001 = 100 contracts. If the result is below one contract,
  // nothing is opened.
  const contracts = usdtEquityOf(futuresAccount)
    .times(boldness)
    .div(price)
    .div(contract.unit)
    .toDecimalPlaces(0);
  if (contracts.lt(1)) return;
  const { leverage, ...manner } = futuresAccount.settingsOf(contract);
  const entry: OrderEntry = {
    contract,
    opens: true,
    buys,
    kind: OrderKind.market,
    price,
    volume: contracts,
    ...manner,
    leverage: leverage.long,
    positionId: null,
    targets: null,
  };
  tradeAt(futuresAccount, entry, contracts, price);
}

/** Opens a position or closes the open one, so that followers see some activity. */
function act(trader: Trader) {
  // The direction is a coin toss here, without regard to skill. With a position open, three of ten
  // turns do nothing.
  const { leader, random } = trader;
  const { futuresAccount } = leader;
  const position = futuresAccount.positions[0];
  if (!position)
    openOne(trader, contractNamed(futuresAccount, pick(random, SYMBOLS)), random() < 0.5);
  else if (random() < 0.7) closeNow(futuresAccount, position);
}

/**
 * Called every second. The simulated traders are created when a user first looks at lead traders,
 * and don't trade before.
 */
export function letTradersTrade(exchange: Exchange) {
  if (!isMade(exchange)) return;
  const now = exchange.now();
  for (const trader of tradersOf(exchange)) {
    if (now < trader.next || !trader.leader.isActive) continue;
    // The next turn comes in 7.5 to 22.5 minutes, counted from now: if the clock jumps ahead by a
    // day, the trader acts once, not 96 times.
    trader.next = now + (0.5 + trader.random()) * PAUSE_MS;
    act(trader);
  }
}

/** Returns all lead traders, including former ones and applicants. */
export function allLeaders(exchange: Exchange): Leader[] {
  // Called for its side effect: it registers the simulated traders in `leadersOf`.
  tradersOf(exchange);
  return [...leadersOf(exchange).values()];
}

export function findLeader(exchange: Exchange, uid: string): Leader | null {
  // A registered uid is found without creating the simulated traders. Only an unknown one may
  // belong to them.
  if (!leadersOf(exchange).has(uid)) tradersOf(exchange);
  return leadersOf(exchange).get(uid) ?? null;
}
