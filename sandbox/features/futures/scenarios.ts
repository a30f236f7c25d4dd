import { Decimal } from '@/lib/decimal';
import { ZERO } from '../../ledger/sumOf';
import type { Scenario } from '../../scenarios/Scenario';
import { lastPriceOf } from './contracts';
import { runAndPushChanges } from './deviceUpdates';
import type { FuturesAccount } from './FuturesAccount';
import { priceScenarios } from './movePrice';
import { placePlannedOrder } from './orders/createOrder';
import { OrderKind } from './orders/FuturesOrder';
import { fillOpenOrder } from './orders/matchingEngine';
import { placeOrder } from './orders/placeOrder';
import { TriggerKind } from './orders/TriggerOrder';
import {
  contractNamed,
  contractsFor,
  openPastPosition,
  type PastPosition,
  relativePrice,
  resetFuturesAccount,
} from './pastPositions';
import { addTarget } from './targets/targets';

const PAST_POSITIONS: readonly PastPosition[] = [
  { symbol: 'BTCUSDT', buys: true, value: 24_000, relativeEntryPrice: 0.985, isCross: false },
  { symbol: 'ETHUSDT', buys: true, value: 24_000, relativeEntryPrice: 1.008, isCross: true },
  { symbol: 'ETHUSDT', buys: false, value: 8_000, relativeEntryPrice: 1.012, isCross: true },
  {
    symbol: 'SOLUSDT',
    buys: true,
    value: 3_000,
    relativeEntryPrice: 0.97,
    isCross: false,
    isSeparate: true,
  },
  {
    symbol: 'SOLUSDT',
    buys: true,
    value: 1_500,
    relativeEntryPrice: 1.01,
    isCross: false,
    isSeparate: true,
  },
  { symbol: 'BTCUSDC', buys: false, value: 2_000, relativeEntryPrice: 1.004, isCross: true },
];

const ONE_CONTRACT = new Decimal(1);

/**
 * Adds an open order with targets, a partly filled order and a planned order, all far enough from
 * the market to stay open for a while.
 */
function addOrders(futuresAccount: FuturesAccount) {
  const contract = contractNamed(futuresAccount.exchange, 'BTCUSDT');
  const { leverage, ...positionSettings } = futuresAccount.settingsOf(contract);
  const volume = contractsFor(futuresAccount, contract, 2_000);
  const entry = {
    ...positionSettings,
    contract,
    opens: true,
    buys: true,
    kind: OrderKind.limit,
    volume,
    leverage: leverage.long,
    positionId: null,
    targets: {
      takeProfit: {
        triggerPrice: relativePrice(futuresAccount, contract, 1.05),
        byMark: false,
        price: null,
      },
      stopLoss: {
        triggerPrice: relativePrice(futuresAccount, contract, 0.9),
        byMark: false,
        price: null,
      },
      contracts: null,
    },
  };
  placeOrder(futuresAccount, { ...entry, price: relativePrice(futuresAccount, contract, 0.96) });
  fillOpenOrder(
    futuresAccount,
    placeOrder(futuresAccount, {
      ...entry,
      price: relativePrice(futuresAccount, contract, 0.97),
      targets: null,
    }),
    ONE_CONTRACT,
  );
  const triggerPrice = relativePrice(futuresAccount, contract, 1.04);
  placePlannedOrder(futuresAccount, { ...entry, price: triggerPrice, targets: null }, triggerPrice);
}

function addTargets(futuresAccount: FuturesAccount) {
  const [position] = futuresAccount.positions;
  if (!position) return;
  const { contract } = position;
  const part = new Decimal(Math.round(Number(position.contracts) / 4));
  const addPriceTarget = (kind: TriggerKind, priceFactor: number, contracts: Decimal | null) =>
    addTarget(futuresAccount, position, {
      kind,
      triggerPrice: relativePrice(futuresAccount, contract, priceFactor),
      byMark: false,
      price: null,
      contracts,
    });
  addPriceTarget(TriggerKind.takeProfit, 1.06, null);
  addPriceTarget(TriggerKind.stopLoss, 0.98, null);
  addPriceTarget(TriggerKind.takeProfit, 1.03, part);
  const best = lastPriceOf(contract, futuresAccount.now());
  addTarget(futuresAccount, position, {
    kind: TriggerKind.trailing,
    triggerPrice: ZERO,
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
      'Adds isolated, cross, hedged and separate positions to the demo account, with every type of order, take profit and stop loss.',
    begin(exchange) {
      const futuresAccount = resetFuturesAccount(exchange);
      runAndPushChanges(futuresAccount, () => {
        for (const position of PAST_POSITIONS) openPastPosition(futuresAccount, position);
        addOrders(futuresAccount);
        addTargets(futuresAccount);
      });
    },
  },
];
