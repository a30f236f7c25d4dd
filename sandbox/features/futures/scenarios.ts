import { Decimal } from '@/lib/decimal';
import type { Exchange } from '../../Exchange';
import { ZERO } from '../../ledger/sumOf';
import type { Instrument } from '../../markets/Instrument';
import { accountIn } from '../../scenarios/accountIn';
import type { Scenario } from '../../scenarios/Scenario';
import { contractId } from '../markets/futuresInfo';
import { lastPriceOf } from './contracts';
import { type Desk, deskOf } from './Desk';
import { OrderKind } from './FuturesOrder';
import { fill, finish, meet } from './matching';
import { newOrder } from './newOrder';
import { place } from './placing';
import { plan } from './placingRoutes';
import { closeAtMarket } from './positionRoutes';
import { priceScenarios } from './priceRun';
import { TriggerKind, TriggerStatus } from './TriggerOrder';
import { addTarget, endTrigger, Memo } from './targets';
import { withNews } from './telling';

interface Holding {
  readonly symbol: string;
  readonly buys: boolean;
  /** In the quote coin. */
  readonly value: number;
  /** What it was opened at, in parts of the present price. */
  readonly at: number;
  readonly isCross: boolean;
  readonly isSeparate?: boolean;
}

const HOLDINGS: readonly Holding[] = [
  { symbol: 'BTCUSDT', buys: true, value: 24_000, at: 0.985, isCross: false },
  { symbol: 'ETHUSDT', buys: true, value: 24_000, at: 1.008, isCross: true },
  { symbol: 'ETHUSDT', buys: false, value: 8_000, at: 1.012, isCross: true },
  { symbol: 'SOLUSDT', buys: true, value: 3_000, at: 0.97, isCross: false, isSeparate: true },
  { symbol: 'SOLUSDT', buys: true, value: 1_500, at: 1.01, isCross: false, isSeparate: true },
  { symbol: 'BTCUSDC', buys: false, value: 2_000, at: 1.004, isCross: true },
];

const ONE = new Decimal(1);
const FUNDS = { USDT: 6_000, USDC: 1_000 } as const;

/** The demo account's, with nothing open and enough to trade with. */
function clearDesk(exchange: Exchange): Desk {
  const account = accountIn(exchange, {});
  const desk = deskOf(exchange, account);
  for (const order of desk.openOrders()) finish(desk, order);
  for (const trigger of desk.waitingTriggers()) {
    endTrigger(desk, trigger, TriggerStatus.cancelled, Memo.byUser);
  }
  for (const position of [...desk.positions]) closeAtMarket(desk, position);
  desk.isOneWay = false;
  for (const [coin, wanted] of Object.entries(FUNDS)) {
    const purse = { account, wallet: 'futures', coin } as const;
    const amount = new Decimal(wanted).minus(exchange.ledger.of(purse).free);
    if (amount.gt(0)) exchange.ledger.move({ ...purse, amount, kind: 'gift', isPayment: true });
  }
  return desk;
}

function contractNamed({ markets }: Exchange, symbol: string): Instrument {
  const contract = markets.find('futures', symbol);
  if (!contract) throw new Error(`no ${symbol} for the scenario`);
  return contract;
}

const priceAt = (desk: Desk, contract: Instrument, part: number) =>
  lastPriceOf(contract, desk.now()).times(part).toDecimalPlaces(contract.priceDecimals);

const contractsFor = (contract: Instrument, value: number) =>
  new Decimal(Math.max(1, Math.round(value / (contract.coin.price * contract.unit))));

/** As if it had been opened a while ago, at another price. */
function open(desk: Desk, { symbol, buys, value, at, isCross, isSeparate = false }: Holding) {
  const contract = contractNamed(desk.exchange, symbol);
  const settings = { ...desk.settingsOf(contract), isCross, isSeparate };
  desk.settings.set(contractId(contract), settings);
  const price = priceAt(desk, contract, at);
  const contracts = contractsFor(contract, value);
  const leverage = settings.leverage[buys ? 'long' : 'short'];
  const entry = {
    ...{ contract, opens: true, buys, kind: OrderKind.limit, price, volume: contracts },
    ...{ leverage, isCross, isSeparate, positionId: null, targets: null },
  };
  const order = newOrder(desk, entry, contracts);
  fill(desk, { order, price, contracts, feeRate: desk.fees.maker });
  finish(desk, order);
}

/** One order of each kind, far enough from the market to wait for a while. */
function addOrders(desk: Desk) {
  const contract = contractNamed(desk.exchange, 'BTCUSDT');
  const { leverage, ...manner } = desk.settingsOf(contract);
  const volume = contractsFor(contract, 2_000);
  const entry = {
    ...manner,
    contract,
    opens: true,
    buys: true,
    kind: OrderKind.limit,
    volume,
    leverage: leverage.long,
    positionId: null,
    targets: {
      takeProfit: { trigger: priceAt(desk, contract, 1.05), byMark: false, price: null },
      stopLoss: { trigger: priceAt(desk, contract, 0.9), byMark: false, price: null },
      contracts: null,
    },
  };
  place(desk, { ...entry, price: priceAt(desk, contract, 0.96) });
  meet(desk, place(desk, { ...entry, price: priceAt(desk, contract, 0.97), targets: null }), ONE);
  const trigger = priceAt(desk, contract, 1.04);
  plan(desk, { ...entry, price: trigger, targets: null }, trigger);
}

function addTargets(desk: Desk) {
  const [position] = desk.positions;
  if (!position) return;
  const { contract } = position;
  const part = new Decimal(Math.round(Number(position.contracts) / 4));
  const target = (kind: TriggerKind, at: number, contracts: Decimal | null) =>
    addTarget(desk, position, {
      ...{ kind, trigger: priceAt(desk, contract, at), byMark: false, price: null, contracts },
    });
  target(TriggerKind.takeProfit, 1.06, null);
  target(TriggerKind.stopLoss, 0.98, null);
  target(TriggerKind.takeProfit, 1.03, part);
  const best = lastPriceOf(contract, desk.now());
  addTarget(desk, position, {
    kind: TriggerKind.trailing,
    trigger: ZERO,
    byMark: false,
    price: null,
    contracts: part,
    trail: { isRatio: true, distance: new Decimal('0.015'), best },
  });
}

export const futuresScenarios: readonly Scenario[] = [
  ...priceScenarios,
  {
    name: 'futures positions',
    about:
      'The demo account has isolated, cross, hedged and separate positions, with orders and targets of each kind.',
    begin(exchange) {
      const desk = clearDesk(exchange);
      withNews(desk, () => {
        for (const holding of HOLDINGS) open(desk, holding);
        addOrders(desk);
        addTargets(desk);
      });
    },
  },
];
