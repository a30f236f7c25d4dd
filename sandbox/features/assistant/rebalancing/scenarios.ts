import type { Scenario } from '../../../scenarios/Scenario';
import type { Desk } from '../../futures/Desk';
import { runAndPushChanges } from '../../futures/deviceUpdates';
import { OrderKind } from '../../futures/orders/FuturesOrder';
import { place } from '../../futures/orders/placing';
import {
  clearDesk,
  contractNamed,
  contractsFor,
  openPastPosition,
  relativePrice,
} from '../../futures/pastPositions';
import { contractId } from '../../markets/futuresInfo';

function setLeverage(desk: Desk, symbol: string, level: number) {
  const contract = contractNamed(desk.exchange, symbol);
  const settings = { ...desk.settingsOf(contract), leverage: { long: level, short: level } };
  desk.settings.set(contractId(contract), settings);
}

/**
 * Places an order far below the price: the leverage of a contract can't change while an order is
 * open.
 */
function holdLeverage(desk: Desk, symbol: string) {
  const contract = contractNamed(desk.exchange, symbol);
  const { leverage, ...manner } = desk.settingsOf(contract);
  place(desk, {
    ...manner,
    contract,
    opens: true,
    buys: true,
    kind: OrderKind.limit,
    price: relativePrice(desk, contract, 0.8),
    volume: contractsFor(desk, contract, 200),
    leverage: leverage.long,
    positionId: null,
    targets: null,
  });
}

const ISOLATED = { buys: true, isCross: false } as const;

export const rebalancingScenarios: readonly Scenario[] = [
  {
    name: 'rebalancing',
    about:
      'The assistant suggests every type of rebalancing step for the demo account. The leverage of SOLUSDT can’t be changed, because there is an open order.',
    begin(exchange) {
      const desk = clearDesk(exchange);
      runAndPushChanges(desk, () => {
        openPastPosition(desk, { ...ISOLATED, symbol: 'BTCUSDT', value: 60_000, at: 0.995 });
        openPastPosition(desk, { ...ISOLATED, symbol: 'SOLUSDT', value: 3_000, at: 1.005 });
        setLeverage(desk, 'ETHUSDT', 5);
        openPastPosition(desk, { ...ISOLATED, symbol: 'ETHUSDT', value: 1_500, at: 0.97 });
        holdLeverage(desk, 'SOLUSDT');
      });
    },
  },
  {
    name: 'near liquidation',
    about: 'A large position of the demo account is close to liquidation.',
    begin(exchange) {
      const desk = clearDesk(exchange);
      runAndPushChanges(desk, () => {
        setLeverage(desk, 'BTCUSDT', 50);
        openPastPosition(desk, { ...ISOLATED, symbol: 'BTCUSDT', value: 90_000, at: 1.006 });
      });
    },
  },
];
