/*
 * Populates an exchange with invented lead traders who have followers, a trade history and ongoing
 * trades. They are created together on the first call of `allLeaders`, or of `findLeader` with a
 * UID not yet known. Creation funds an account, registers the leader and replays 180 days of
 * trades by setting the account's clock back. From then on `makeSimulatedTrades` opens and closes
 * positions for them, drawing from the same random source that created each trader.
 */
import { DAY, HOUR, MINUTE } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import type { Account } from '../../../accounts';
import type { Exchange } from '../../../Exchange';
import { type Random, randomFrom, seedOf } from '../../../markets/random';
import { lastPriceOf } from '../../futures/contracts';
import { type FuturesAccount, openFuturesAccountWithoutUser } from '../../futures/FuturesAccount';
import type { OrderEntry } from '../../futures/orders/addOrder';
import { OrderKind } from '../../futures/orders/FuturesOrder';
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
/**
 * Together with `.svg`, each must match the pattern in `leaderAvatarUrlOf`, so use only letters,
 * digits and underscores.
 */
const AVATARS = ['Cat', 'Dog', 'Bird', 'Fish', 'Rabbit', 'Squirrel', 'Turtle', 'Snail'];
/**
 * Each needs a futures contract, or `contractNamed` throws and the creation of the traders fails.
 */
const SYMBOLS = ['BTCUSDT', 'ETHUSDT', 'SOLUSDT', 'XRPUSDT', 'DOGEUSDT'];
/**
 * The traders' UIDs count up from here. `areTradersCreated` looks for this one.
 */
const FIRST_UID = 20_000_001;
/**
 * As long as the longest period for which statistics can be requested.
 */
const HISTORY_MS = 180 * DAY;
/** Average time between two trades of a simulated trader. */
const TRADE_INTERVAL_MS = 15 * MINUTE;

interface SimulatedTrader {
  readonly leader: Leader;
  readonly random: Random;
  /** Probability of guessing the direction of the price correctly. */
  readonly skill: number;
  /** Value of a position as a fraction of the trader's equity. */
  readonly relativePositionSize: number;
  /**
   * Exchange time before which the trader makes no further move.
   */
  nextTradeAt: number;
}

const randomBelow = (random: Random, max: number) => Math.floor(random() * max);
/**
 * The list must not be empty, as the cast would conceal an undefined result.
 */
const pickRandom = <Item>(random: Random, items: readonly Item[]) =>
  items[randomBelow(random, items.length)] as Item;

const simulatedTradersOf = defineExchangeState('simulated lead traders', (exchange) =>
  NAMES.map((nickName, index) => createTrader(exchange, nickName, index)),
);

/**
 * Asks the map of leaders because calling `simulatedTradersOf` would create the traders.
 */
const areTradersCreated = (exchange: Exchange) => leadersOf(exchange).has(String(FIRST_UID));

function createTrader(exchange: Exchange, nickName: string, index: number): SimulatedTrader {
  const uid = String(FIRST_UID + index);
  // Seeded with the UID, so each trader has a random sequence of their own. An additional draw
  // shifts all later ones.
  const random = randomFrom(seedOf('trader', uid));
  const account: Account = { uid, email: '', nickName, features: new Map() };
  const futuresAccount = openFuturesAccountWithoutUser(exchange, account);
  const begin = exchange.now() - HISTORY_MS;
  // Between 2,000 and 50,000 USDT in whole thousands. A draw of 0.5 gives 26,000.
  const balance = new Decimal(Math.round(2 + random() * 48) * 1000);
  // Has to precede the history, since positions are sized by equity. Without a balance no trade
  // would come about.
  exchange.ledger.move({
    account,
    wallet: 'futures',
    coin: 'USDT',
    amount: balance,
    kind: 'gift',
    isExcludedFromProfit: true,
    time: begin - DAY,
  });

  const leader = addApplicant(exchange, account, {
    nickName,
    intro: INTROS[index % INTROS.length] ?? '',
    avatar: `${AVATARS[index % AVATARS.length]}.svg`,
  });
  // Must be set before `beginToLead`, which fills in the current time only if this is still null.
  // Otherwise the trader would have led for 0 days instead of 180.
  leader.since = begin;
  beginToLead(leader);
  // 0 to 30 percent in steps of 5.
  leader.profitShare = randomBelow(random, 7) * 5;
  leader.minAmount = pickRandom(random, ['10', '50', '100', '500']);
  leader.maxFollowers = pickRandom(random, [20, 50, 100, 200]);
  // The padding keeps UIDs unique: without it, follower 11 of trader 1 and follower 1 of trader 11
  // would both be 111. Now they are 111 and 1101.
  leader.simulatedFollowers = Array.from({ length: randomBelow(random, 24) }, (_, number) =>
    simulateFollower(exchange, random, `${index}${String(number).padStart(2, '0')}`),
  );
  // A skill below 0.5 makes a trader wrong more often than right. Positions are worth 0.2 to 1.2
  // times the equity.
  const trader = {
    leader,
    random,
    skill: 0.4 + random() * 0.3,
    relativePositionSize: 0.2 + random(),
    nextTradeAt: exchange.now() + random() * TRADE_INTERVAL_MS,
  };
  simulateHistory(trader, futuresAccount, begin);
  return trader;
}

function simulateFollower(exchange: Exchange, random: Random, number: string): SimulatedFollower {
  const since = exchange.now() - randomBelow(random, 0.95 * HISTORY_MS);
  // About a quarter have already left, at some time between joining and now.
  const until = random() < 0.25 ? since + randomBelow(random, exchange.now() - since) : null;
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
function simulateHistory(trader: SimulatedTrader, futuresAccount: FuturesAccount, begin: number) {
  const { random, skill } = trader;
  const { now } = futuresAccount;
  // Read before the loop replaces the clock.
  const end = now();
  try {
    for (let time = begin + randomBelow(random, 3 * DAY); ; ) {
      const duration = Math.ceil(2 + random() * 60) * HOUR;
      // Ends the loop. A position that couldn't be closed before the present is never opened.
      if (time + duration >= end) break;
      const contract = contractNamed(futuresAccount, pickRandom(random, SYMBOLS));
      // Looks ahead to the price at closing time, which is how `skill` can set the odds of a
      // correct guess.
      const rises = contract.pricePath.priceAt(time + duration) > contract.pricePath.priceAt(time);
      // Orders and trades are dated by this clock.
      futuresAccount.now = () => time;
      openPosition(trader, contract, random() < skill ? rises : !rises);
      // Moves the account's clock as well, because its function reads this variable. The closing
      // is therefore dated `duration` after the opening.
      time += duration;
      // Loops over a copy in case closing a position changes the list.
      for (const position of [...futuresAccount.positions]) closeNow(futuresAccount, position);
      time += Math.ceil(random() * 120) * HOUR;
    }
  } finally {
    // Needed even after an error, or later trades would carry a date from the past.
    futuresAccount.now = now;
  }
}

function contractNamed({ exchange }: FuturesAccount, symbol: string) {
  const contract = exchange.markets.find('futures', symbol);
  if (!contract) throw new Error(`Unknown contract: ${symbol}`);
  return contract;
}

function openPosition(
  { leader, relativePositionSize }: SimulatedTrader,
  contract: OrderEntry['contract'],
  buys: boolean,
) {
  const { futuresAccount } = leader;
  const price = lastPriceOf(contract, futuresAccount.now());
  // Equity of 10,000 at a size of 0.5, a price of 50,000 and a unit of 0.001 gives 100 contracts.
  const contracts = usdtEquityOf(futuresAccount)
    .times(relativePositionSize)
    .div(price)
    .div(contract.unit)
    .toDecimalPlaces(0);
  // Too little equity for one contract means no trade, not an error.
  if (contracts.lt(1)) return;
  const { leverage, ...modes } = futuresAccount.settingsOf(contract);
  const entry: OrderEntry = {
    contract,
    opens: true,
    buys,
    kind: OrderKind.market,
    price,
    volume: contracts,
    ...modes,
    leverage: leverage.long,
    positionId: null,
    targets: null,
  };
  tradeAt(futuresAccount, entry, contracts, price);
}

/** Opens a position or closes the open one, so that followers see some activity. */
function openOrClosePosition(trader: SimulatedTrader) {
  const { leader, random } = trader;
  const { futuresAccount } = leader;
  // Trades made here never add a second position. An open one is closed with a chance of 70
  // percent, and otherwise waits for the next turn.
  const position = futuresAccount.positions[0];
  if (!position)
    openPosition(
      trader,
      contractNamed(futuresAccount, pickRandom(random, SYMBOLS)),
      random() < 0.5,
    );
  else if (random() < 0.7) closeNow(futuresAccount, position);
}

/**
 * Called every second. The simulated traders are created when a user first looks at lead traders,
 * and don't trade before.
 */
export function makeSimulatedTrades(exchange: Exchange) {
  // Has to come first, as `simulatedTradersOf` would create the traders.
  if (!areTradersCreated(exchange)) return;
  const now = exchange.now();
  for (const trader of simulatedTradersOf(exchange)) {
    if (now < trader.nextTradeAt || !trader.leader.isActive) continue;
    // Waits 7.5 to 22.5 minutes, counted from now, so missed trades aren't made up for. Set before
    // trading, so that an error isn't repeated every second.
    trader.nextTradeAt = now + (0.5 + trader.random()) * TRADE_INTERVAL_MS;
    openOrClosePosition(trader);
  }
}

/**
 * Returns all lead traders, including former ones and applicants. The first call creates the
 * simulated ones.
 */
export function allLeaders(exchange: Exchange): Leader[] {
  // Called for its side effect of filling `leadersOf`, which must happen before the map is read.
  simulatedTradersOf(exchange);
  return [...leadersOf(exchange).values()];
}

export function findLeader(exchange: Exchange, uid: string): Leader | null {
  // The UID may belong to a simulated trader who hasn't been created yet.
  if (!leadersOf(exchange).has(uid)) simulatedTradersOf(exchange);
  // Looks again because the line above may have added the trader.
  return leadersOf(exchange).get(uid) ?? null;
}
