import { afterAll, beforeEach, expect, test } from 'vitest';
import { calculateAdvisedOrder, readTradePlan } from '@/lib/assistant';
import { Decimal } from '@/lib/decimal';
import { beginScenario } from '../../scenarios';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import { TriggerKind } from '../futures/orders/TriggerOrder';
import { startFuturesTestExchange } from '../futures/testing';
import type { Adviser } from './Adviser';
import { scanAccount } from './health/scanAccount';
import { advisePlans } from './plans/advisePlans';
import { adviseRebalancing } from './rebalancing/adviseRebalancing';

const testExchange = await startFuturesTestExchange();
afterAll(() => testExchange.server.close());
beforeEach(() => testExchange.reset());

// biome-ignore lint/suspicious/noExplicitAny: the tests check the structure of the cards
function cardOf(adviser: Adviser): any {
  const exchange = testExchange.server.exchange();
  return adviser({ exchange, account: accountFromOptions(exchange, {}), translate: ({ en }) => en })
    .card;
}

const begin = (name: string) => beginScenario(testExchange.server.exchange(), name, {});

const CONSERVATIVE_PREFERENCE = {
  uid: 10000001,
  riskMode: 2,
  singleRisk: 0.01,
  leverageLimit: 5,
  dailyLossThreshold: 0.03,
  badHabitMode: 1,
};

test("sizes a trading plan by the user's risk preference", async () => {
  const [plan] = cardOf(advisePlans).items;
  const contract = { multiplier: new Decimal('0.001'), priceDecimals: 2 };
  const order = calculateAdvisedOrder(readTradePlan(plan.trade_plan), contract);
  const distance = order.price?.minus(order.stopLoss ?? 0).abs() ?? 0;
  const loss = order.contracts?.times('0.001').times(distance).toNumber() ?? 0;
  // By default, a trade may lose 2 % of the account, which has 3,000 USDT.
  expect(loss).toBeLessThanOrEqual(60);
  expect(loss).toBeGreaterThan(59);

  expect(
    (await testExchange.request('user/riskPreference/save', CONSERVATIVE_PREFERENCE)).code,
  ).toBe('0');
  const [next] = cardOf(advisePlans).items;
  expect(next.trade_plan.leverageLevel).toBe(5);
  expect(next.trade_plan.max_loss_amount).toBeCloseTo(plan.trade_plan.max_loss_amount / 2, 0);
});

test.each([
  ['for another user', { uid: 10000002 }],
  ['with an unknown mode', { riskMode: 9 }],
  ['with more risk than its mode allows', { singleRisk: 0.2 }],
  ['with a leverage limit of another mode', { leverageLimit: 125 }],
])('rejects a risk preference %s', async (_, change) => {
  expect(
    (
      await testExchange.request('user/riskPreference/save', {
        ...CONSERVATIVE_PREFERENCE,
        ...change,
      })
    ).code,
  ).toBe('10001');
});

test('rebalances with leverage changes first, reports failed steps, and lowers the risk of the account', async () => {
  begin('rebalancing');
  const before = cardOf(scanAccount);
  const { positions } = cardOf(adviseRebalancing);
  const types = positions.flatMap(({ steps }: { steps: { type: string }[] }) =>
    steps.map(({ type }) => type),
  );
  expect(new Set(types).size).toBe(4);

  const [btc, sol] = positions;
  const contractsBefore = testExchange.futuresAccount().positions[0]?.contracts.toNumber() ?? 0;
  const { stop_loss_price: stop } = btc.steps.at(-1);
  const { target_leverage: level } = btc.steps[0];
  const common = { positionType: 2, orderUnit: 2 };
  const target = { triggerType: 1, triggerPrice: String(stop), type: 1, price: String(stop) };
  const add = { ...common, open: 'OPEN', side: 'BUY', type: 1, volume: 3, leverageLevel: 20 };
  const reduce = { ...common, open: 'CLOSE', side: 'SELL', price: '0', type: '2', volume: '100' };
  const { code, data } = await testExchange.request('order/ai_rebalance_execute', {
    contracts: [
      {
        contractId: 1,
        positions: [
          {
            positionId: btc.positionId,
            steps: [
              { dimension: 'REDUCE', orderCreate: reduce },
              { dimension: 'ADD', orderCreate: { ...add, price: '50000' } },
              {
                dimension: 'TPSL',
                conditionCreate: { ...common, side: 'SELL', orderList: [{ ...target, volume: 1 }] },
              },
              { dimension: 'LEVERAGE', levelEdit: { nowLevel: `${level}`, sellLeverage: '20' } },
            ],
          },
        ],
      },
      {
        contractId: 3,
        positions: [
          {
            positionId: sol.positionId,
            steps: [{ dimension: 'LEVERAGE', levelEdit: { nowLevel: '10', sellLeverage: '20' } }],
          },
        ],
      },
    ],
  });
  expect([code, data.status]).toEqual(['0', 'PARTIAL']);
  expect(data.failures).toMatchObject([{ contractId: 3, failedDimension: 'LEVERAGE' }]);
  const [position] = testExchange.futuresAccount().positions;
  expect([position?.leverage, position?.contracts.toNumber()]).toEqual([
    level,
    contractsBefore - 100,
  ]);
  expect(testExchange.futuresAccount().openOrders().at(-1)?.leverage).toBe(level);
  expect(testExchange.futuresAccount().waitingTriggers()).toMatchObject([
    { kind: TriggerKind.stopLoss, isPart: false },
  ]);
  const after = cardOf(adviseRebalancing).positions[0];
  expect(after.risk_before).toBeLessThan(btc.risk_before);
  expect(cardOf(scanAccount).risk_breakdown).not.toEqual(before.risk_breakdown);
});

test('warns about a position close to its liquidation', () => {
  expect(cardOf(scanAccount)).toMatchObject({ risk_score: 0, has_high_risk: false });
  begin('near liquidation');
  const { has_high_risk, liquidation_warnings } = cardOf(scanAccount);
  expect(has_high_risk).toBe(true);
  expect(liquidation_warnings[0].distance_pct).toBeLessThan(2);
});
