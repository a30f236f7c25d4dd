import type { Scenario } from '../../../scenarios/Scenario';
import { runAndPushChanges } from '../../futures/deviceUpdates';
import type { FuturesAccount } from '../../futures/FuturesAccount';
import { OrderKind } from '../../futures/orders/FuturesOrder';
import { placeOrder } from '../../futures/orders/placeOrder';
import {
  contractNamed,
  contractsFor,
  openPastPosition,
  relativePrice,
  resetFuturesAccount,
} from '../../futures/pastPositions';
import { contractId } from '../../markets/futuresInfo';

function setLeverage(futuresAccount: FuturesAccount, symbol: string, level: number) {
  const contract = contractNamed(futuresAccount.exchange, symbol);
  const settings = {
    ...futuresAccount.settingsOf(contract),
    leverage: { long: level, short: level },
  };
  futuresAccount.settings.set(contractId(contract), settings);
}

/**
 * Places an order far below the price: the leverage of a contract can't change while an order is
 * open.
 */
function blockLeverageChange(futuresAccount: FuturesAccount, symbol: string) {
  const contract = contractNamed(futuresAccount.exchange, symbol);
  const { leverage, ...modes } = futuresAccount.settingsOf(contract);
  placeOrder(futuresAccount, {
    ...modes,
    contract,
    opens: true,
    buys: true,
    kind: OrderKind.limit,
    price: relativePrice(futuresAccount, contract, 0.8),
    volume: contractsFor(futuresAccount, contract, 200),
    leverage: leverage.long,
    positionId: null,
    targets: null,
  });
}

const ISOLATED_LONG = { buys: true, isCross: false } as const;

export const rebalancingScenarios: readonly Scenario[] = [
  {
    name: 'rebalancing',
    about:
      'The assistant suggests every type of rebalancing step for the demo account. The leverage of SOLUSDT can’t be changed, because there is an open order.',
    begin(exchange) {
      const futuresAccount = resetFuturesAccount(exchange);
      runAndPushChanges(futuresAccount, () => {
        openPastPosition(futuresAccount, {
          ...ISOLATED_LONG,
          symbol: 'BTCUSDT',
          value: 60_000,
          relativeEntryPrice: 0.995,
        });
        openPastPosition(futuresAccount, {
          ...ISOLATED_LONG,
          symbol: 'SOLUSDT',
          value: 3_000,
          relativeEntryPrice: 1.005,
        });
        setLeverage(futuresAccount, 'ETHUSDT', 5);
        openPastPosition(futuresAccount, {
          ...ISOLATED_LONG,
          symbol: 'ETHUSDT',
          value: 1_500,
          relativeEntryPrice: 0.97,
        });
        blockLeverageChange(futuresAccount, 'SOLUSDT');
      });
    },
  },
  {
    name: 'near liquidation',
    about: 'A large position of the demo account is close to liquidation.',
    begin(exchange) {
      const futuresAccount = resetFuturesAccount(exchange);
      runAndPushChanges(futuresAccount, () => {
        setLeverage(futuresAccount, 'BTCUSDT', 50);
        openPastPosition(futuresAccount, {
          ...ISOLATED_LONG,
          symbol: 'BTCUSDT',
          value: 90_000,
          relativeEntryPrice: 1.006,
        });
      });
    },
  },
];
