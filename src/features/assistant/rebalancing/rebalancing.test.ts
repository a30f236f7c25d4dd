/*
 * Follows advice from the received plan to the request and back to the outcome, mostly through the
 * real functions rather than mocks. The helper `prepare` reads a plan with one step, matches it
 * with an open position and checks the step; its `sent` list then feeds the request body, the
 * look-ups and the reading of failures. The fixtures describe one contract, one long position and
 * advice that fits it, and each test overrides only the fields it is about. Further groups cover
 * ambiguous positions, refused steps, the accepted shapes of a plan and the display of risk.
 */
import { beforeAll, describe, expect, test, vi } from 'vitest';
import { type Contract, type FuturesPosition, positionList } from '@/data/futures/account';
import type { FuturesTriggerOrder } from '@/data/futures/orders';
import { Decimal } from '@/lib/decimal';
import { initKvStore } from '@/platform/storage';
import { failedStepsIn, readRebalancingResponse } from './failedSteps';
import { matchPosition, prepareStep, type StepValues, type ValueOrProblem } from './prepareStep';
import { planOfKind, readRebalancingPlan } from './RebalancingPlan';
import { findExecutedSteps, stepLookUpsOf } from './rebalancing.lookUp';
import { rebalancingBody, type SendableStep } from './rebalancingBody';
import { receivedRiskDisplayOf } from './riskDisplay';
import { addMissingSymbols } from './usePlanWithSymbols';

beforeAll(() => initKvStore());

/**
 * One contract is 0.001 BTC, and prices have one decimal place. An `openTime` of 0 lies in the
 * past, so the check for contracts that haven't opened passes.
 */
const CONTRACT = {
  symbol: 'BTCUSDT',
  base: 'BTC',
  quote: 'USDT',
  multiplier: '0.001',
  pricePrecision: 1,
  openTime: 0,
  record: { id: 1 },
} as Contract;

/**
 * A long position of 500 contracts, or 0.5 BTC. It has no `canCloseVolume`, so the whole volume
 * counts as closable unless a test sets one.
 */
const OPEN_POSITION = {
  id: '88',
  contractId: 1,
  symbol: 'BTCUSDT',
  orderSide: 'BUY',
  positionType: 'isolated',
  mergeSplitMode: 'merged',
  leverageLevel: 20,
  positionVolume: '500',
} as FuturesPosition;

/**
 * The value divided by the price is just under 0.5 BTC, or just under 500 contracts, and must
 * still match the position's volume of 500.
 */
const ADVISED_POSITION = {
  symbol: 'BTCUSDT',
  positionId: 88,
  contractId: 1,
  side: 'BUY',
  leverage: 20,
  position_value: 29999.99,
  current_price: 60000,
};
const LAST_PRICE = new Decimal(60_000);
/**
 * The two sides differ on purpose, so that a mix-up of long and short shows in the request.
 */
const LEVERAGE = new Map([[1, { long: 20, short: 10 }]]);

/**
 * The fields in `position` override the defaults, but `steps` comes last and always holds the one
 * given step.
 */
const plan = (step: object, position: object = {}) =>
  readRebalancingPlan({ positions: [{ ...ADVISED_POSITION, ...position, steps: [step] }] });

function prepare(
  step: object,
  { position = {}, open = OPEN_POSITION, triggers = [] as FuturesTriggerOrder[] } = {},
): { checked: ValueOrProblem<StepValues>; sent: SendableStep[] } {
  const [advised] = plan(step, position).positions;
  const [advisedStep] = advised?.steps ?? [];
  // The reader leaves out steps of unknown kind. Without this error, a mistyped kind in a test
  // could pass for a step that was refused.
  if (!advised || !advisedStep) throw new Error('The plan has no step of a known kind');
  const match = matchPosition(advised, CONTRACT, [open]);
  // A failed match is returned as it is, so `checked.problem` holds the reason no matter which of
  // the two stages refused.
  const checked = match.value
    ? prepareStep(match.value, advisedStep, { lastPrice: LAST_PRICE, triggers })
    : match;
  // Holds one entry if both stages succeed and none otherwise, so tests can join the lists of
  // several steps with `flatMap` or a spread.
  const sent =
    match.value && checked.value ? [{ matched: match.value, values: checked.value }] : [];
  return { checked, sent };
}

/** Returns the entry for the position in a request with a single step. */
const positionEntryFor = (step: object, options?: Parameters<typeof prepare>[1]) =>
  rebalancingBody(prepare(step, options).sent, LEVERAGE).contracts[0]?.positions[0];

describe('sending the steps of a plan', () => {
  test('closes part of a position at market price, in whole contracts', () => {
    // 30.5 % of 500 contracts is 152.5, which is cut to 152. Closing a long position means
    // selling.
    const [sent] = positionEntryFor({ type: 'REDUCE_POSITION', reduce_pct: 30.5 })?.steps ?? [];
    // `toEqual` tells '152' from 152, so this also fixes that a reduction goes out with strings,
    // while the addition below has numbers. It rejects extra fields as well: a merged position
    // must not add its ID to the order.
    expect(sent).toEqual({
      dimension: 'REDUCE',
      orderCreate: {
        contractId: '1',
        volume: '152',
        positionType: '2',
        open: 'CLOSE',
        side: 'SELL',
        price: '0',
        type: '2',
        isConditionOrder: 'false',
        leverageLevel: '20',
        orderUnit: '2',
        isOto: 'false',
        isCheckLiq: '1',
      },
    });
  });

  test('closes the whole position even if it is slightly smaller than the advice says', () => {
    // 498 instead of the advised 500 is near enough to match, and the smaller number is what gets
    // closed.
    const open = { ...OPEN_POSITION, positionVolume: '498' };
    const [sent] =
      positionEntryFor({ type: 'REDUCE_POSITION', reduce_pct: 100 }, { open })?.steps ?? [];
    expect(sent).toMatchObject({ orderCreate: { volume: '498' } });
  });

  test('limits the stop loss of an addition to the added contracts', () => {
    // 0.0165 BTC makes 16.5 contracts, cut to 16. The price 59999.96 becomes 60000 at one decimal
    // place. A `tp1` of 0 means no take profit, so the request has only fields for the stop loss.
    const trade_plan = { volume: 0.0165, entry: 59999.96, sl: 59000, tp1: 0 };
    expect(positionEntryFor({ type: 'ADD_POSITION', trade_plan })?.steps).toEqual([
      {
        dimension: 'ADD',
        orderCreate: {
          contractId: 1,
          volume: 16,
          positionType: 2,
          open: 'OPEN',
          side: 'BUY',
          type: 1,
          isConditionOrder: false,
          leverageLevel: 20,
          orderUnit: 2,
          price: '60000',
          isOto: true,
          isBatch: 1,
          tpslVolume: 16,
          stopLossTrigger: '59000',
          stopLossPrice: 0,
          stopLossType: 2,
        },
      },
    ]);
  });

  test('sets a stop loss for the whole position, with the trigger price as its limit price', () => {
    // 58000 lies below the last price of 60000, as a stop loss of a long position must, and the
    // default options contain no trigger orders that would make the step unnecessary.
    const entry = positionEntryFor({ type: 'SET_STOPLOSS', stop_loss_price: 58_000 });
    // A short ID goes out as a number here, although the position holds it as a string; the test
    // with a long ID shows the other case.
    expect(entry?.positionId).toBe(88);
    expect(entry?.steps).toMatchObject([
      {
        conditionCreate: {
          side: 'SELL',
          orderList: [{ triggerType: 1, triggerPrice: '58000', price: '58000', volume: 500 }],
        },
      },
    ]);
  });

  test('changes the leverage of one side, and keeps that of the other', () => {
    const step = { type: 'REDUCE_LEVERAGE', target_leverage: 5 };
    // `nowLevel` is the new leverage of the long side, and `sellLeverage` repeats the short side's
    // 10 from `LEVERAGE`.
    const levelEdit = { contractId: 1, nowLevel: '5', sellLeverage: '10' };
    // For a merged position, the entry has no position ID, because the leverage belongs to the
    // contract and side.
    expect(positionEntryFor(step)).toEqual({ steps: [{ dimension: 'LEVERAGE', levelEdit }] });
    const open = { ...OPEN_POSITION, mergeSplitMode: 'separate' } as const;
    // A separate position has its own leverage, so its ID is given twice: as a number in the entry
    // and as a string in the edit.
    expect(positionEntryFor(step, { open })).toEqual({
      positionId: 88,
      steps: [{ dimension: 'LEVERAGE', levelEdit: { ...levelEdit, positionId: '88' } }],
    });
  });

  test('sends orders with the present leverage, even if the plan lowers it', () => {
    // The steps are prepared one by one against the same open position with leverage 20, then sent
    // together in one request.
    const steps = [
      { type: 'REDUCE_LEVERAGE', target_leverage: 5 },
      { type: 'REDUCE_POSITION', reduce_pct: 50 },
      { type: 'ADD_POSITION', trade_plan: { volume: 1, entry: 60_000 } },
      { type: 'SET_STOPLOSS', stop_loss_price: 58_000 },
    ].flatMap((step) => prepare(step).sent);
    const [entry] = rebalancingBody(steps, LEVERAGE).contracts[0]?.positions ?? [];
    // Skips the leverage edit itself. The other three must keep 20 rather than the new 5; the
    // reduction has it as a string. The match also checks the number of entries, so a refused step
    // would fail the test.
    expect(entry?.steps.slice(1)).toMatchObject([
      { orderCreate: { leverageLevel: '20' } },
      { orderCreate: { leverageLevel: 20 } },
      { conditionCreate: { leverageLevel: 20 } },
    ]);
  });

  test('keeps all digits of a long position ID', () => {
    // Larger than the integers that a JavaScript number holds exactly: converted to a number, it
    // would end in 000 instead of 088.
    const id = '7000000000000000088';
    const open = { ...OPEN_POSITION, id, mergeSplitMode: 'separate' } as const;
    const step = { type: 'REDUCE_POSITION', reduce_pct: 50 };
    // Both places must have the string: the entry for the position, and the order itself because
    // the position is separate.
    expect(positionEntryFor(step, { open, position: { positionId: id } })).toMatchObject({
      positionId: id,
      steps: [{ orderCreate: { positionId: id } }],
    });
  });

  test('sends the new leverage of both sides in each step if the plan changes both', () => {
    const long = prepare({ type: 'REDUCE_LEVERAGE', target_leverage: 5 }).sent;
    // A second position on the short side of the same contract; its advice needs the matching ID
    // and side to be found.
    const open = { ...OPEN_POSITION, id: '89', orderSide: 'SELL' } as const;
    const position = { positionId: 89, side: 'SELL' };
    const short = prepare({ type: 'REDUCE_LEVERAGE', target_leverage: 3 }, { open, position }).sent;
    const body = rebalancingBody([...long, ...short], LEVERAGE);
    const edits = body.contracts[0]?.positions.flatMap(({ steps }) => steps);
    const levelEdit = { nowLevel: '5', sellLeverage: '3' };
    // Each edit states both new values. If the edit for the long side still had 10 for the short
    // side, the two edits would contradict each other.
    expect(edits).toMatchObject([{ levelEdit }, { levelEdit }]);
  });

  test('sets and checks the leverage of separate positions individually, even on the same side', async () => {
    // Position and advice get the same ID, so that each step matches its own position although
    // both are long and equally large.
    const leverageStep = ([id, target_leverage]: readonly [number, number]) => {
      const open = { ...OPEN_POSITION, id: String(id), mergeSplitMode: 'separate' } as const;
      const step = { type: 'REDUCE_LEVERAGE', target_leverage };
      return prepare(step, { open, position: { positionId: id } }).sent;
    };
    const steps = [...leverageStep([88, 5]), ...leverageStep([89, 8])];
    const body = rebalancingBody(steps, LEVERAGE);
    expect(body.contracts[0]?.positions.flatMap(({ steps }) => steps)).toMatchObject([
      { levelEdit: { positionId: '88', nowLevel: '5' } },
      { levelEdit: { positionId: '89', nowLevel: '8' } },
    ]);
    // The state after sending: 88 has reached its target of 5, while 89 is still at 20 instead of
    // 8.
    const currentPositions = [
      { ...OPEN_POSITION, id: '88', leverageLevel: 5 },
      { ...OPEN_POSITION, id: '89', leverageLevel: 20 },
    ];
    // The look-up for separate positions loads this list and compares the leverage of the position
    // with the wanted ID.
    vi.spyOn(positionList, 'loadOrThrow').mockResolvedValue(currentPositions);
    // The look-up for leverage ignores the time range, but the function requires one.
    const time = { start: new Date(0), end: new Date() };
    expect(await findExecutedSteps(stepLookUpsOf(steps, LEVERAGE), time)).toEqual([true, false]);
  });
});

describe('with several positions on the same side', () => {
  const separate = { ...OPEN_POSITION, mergeSplitMode: 'separate' } as const;
  // 250 contracts against the advised 500, so size alone rules this position out.
  const HALF_SIZE = { ...separate, id: '1', positionVolume: '250' };
  const SAME_SIZE = { ...separate, id: '2' };
  // The explicit undefined overrides the ID 88 of the default advice, which leaves side, symbol,
  // split mode and size to decide.
  const withoutId = { positionId: undefined };

  // The columns are the name, the changes to the advice, the open positions and the expected ID.
  // In the first row, a `positionId` of 0 counts as missing and `position_id` is used. In the
  // second, split mode 2 means separate, which excludes the merged position. In the fourth, two
  // positions of 500 contracts both fit, so neither is taken.
  test.each<[string, object, readonly FuturesPosition[], string | undefined]>([
    ['by its ID', { position_id: 2, positionId: 0 }, [separate, SAME_SIZE], '2'],
    ['by its split mode', { ...withoutId, mergeSplitMode: 2 }, [OPEN_POSITION, SAME_SIZE], '2'],
    ['by its size', withoutId, [HALF_SIZE, SAME_SIZE], '2'],
    ['none if several match', withoutId, [separate, SAME_SIZE], undefined],
    ['none if its ID no longer exists', { positionId: 9 }, [separate, SAME_SIZE], undefined],
  ])('takes only a position that the advice clearly identifies: %s', (_, position, open, id) => {
    const [advised] = plan({ type: 'REDUCE_POSITION', reduce_pct: 50 }, position).positions;
    if (!advised) throw new Error('The plan has no position');
    const found = matchPosition(advised, CONTRACT, open);
    // Checks the ID and the absence of a problem together, so that a missing position must also
    // come with a reason.
    expect([found.value?.position.id, found.problem === null]).toEqual([id, id !== undefined]);
  });
});

/**
 * Belongs to the position with ID 88 and would sell it. With `isBatch` false, it counts as a stop
 * loss that must not be replaced. The cast is needed because only a few of the order's fields are
 * given.
 */
const ownStopLoss = [
  { positionId: '88', side: 'SELL', triggerType: 1, isBatch: false },
] as unknown as FuturesTriggerOrder[];

// Each row changes one thing that makes the step impossible or unnecessary. Some depend on
// numbers: half of 500 is 250, more than the 100 that can be closed; 0.0009 BTC is less than one
// contract of 0.001; and a stop loss of 61000 is above the last price of 60000.
test.each<[string, object, Parameters<typeof prepare>[1]]>([
  [
    'for a position without a known side',
    { type: 'REDUCE_POSITION', reduce_pct: 50 },
    { position: { side: 'up' } },
  ],
  [
    'for a contract that does not match the symbol',
    { type: 'REDUCE_POSITION', reduce_pct: 50 },
    { position: { contractId: 7 } },
  ],
  [
    'for a closed position',
    { type: 'REDUCE_POSITION', reduce_pct: 50 },
    { position: { positionId: 9 } },
  ],
  ['without a percentage', { type: 'REDUCE_POSITION' }, {}],
  ['with more than 100 %', { type: 'REDUCE_POSITION', reduce_pct: 130 }, {}],
  [
    'for a position without a value',
    { type: 'REDUCE_POSITION', reduce_pct: 50 },
    { position: { position_value: 0 } },
  ],
  [
    'for a position that has halved since the advice',
    { type: 'REDUCE_POSITION', reduce_pct: 50 },
    { open: { ...OPEN_POSITION, positionVolume: '250' } },
  ],
  [
    'with more contracts than can be closed',
    { type: 'REDUCE_POSITION', reduce_pct: 50 },
    { open: { ...OPEN_POSITION, canCloseVolume: '100' } },
  ],
  ['with a leverage that is not lower', { type: 'REDUCE_LEVERAGE', target_leverage: 20 }, {}],
  [
    'with less than one contract',
    { type: 'ADD_POSITION', trade_plan: { volume: 0.0009, entry: 1 } },
    {},
  ],
  ['without a price', { type: 'ADD_POSITION', trade_plan: { volume: 1 } }, {}],
  [
    'with a stop loss that is not a number',
    { type: 'ADD_POSITION', trade_plan: { volume: 1, entry: 60_000, sl: 'soon' } },
    {},
  ],
  ['with a stop loss above the price', { type: 'SET_STOPLOSS', stop_loss_price: 61_000 }, {}],
  [
    'with a stop loss that would replace the user’s own',
    { type: 'SET_STOPLOSS', stop_loss_price: 58_000 },
    { triggers: ownStopLoss },
  ],
])('does not send a step %s, and gives the reason', (_, step, options) => {
  const { checked, sent } = prepare(step, options);
  // Requires some text but doesn't fix which one, so a row would also pass if an earlier check
  // refused the step.
  expect(checked.problem).toBeTruthy();
  expect(sent).toEqual([]);
});

describe('reading a plan', () => {
  const step = { type: 'SET_STOPLOSS', stop_loss_price: 1 };
  // Returns one inner list for each position. So [[]] stands for one position without steps, and
  // [] would stand for no position at all.
  const kindsIn = (value: object) =>
    readRebalancingPlan(value).positions.map(({ steps }) => steps.map(({ kind }) => kind));

  // In the second row, the step for position 89 is left out although its symbol fits, because the
  // ID takes precedence. The step with the symbol in lower case is still assigned, and `step_no`
  // decides the order, not the place in the list.
  test.each<[string, object, string[][]]>([
    [
      'positions with their steps',
      { positions: [{ ...ADVISED_POSITION, steps: [step] }] },
      [['setStopLoss']],
    ],
    [
      'steps next to their position, and sorts them by number',
      {
        items: [
          ADVISED_POSITION,
          { ...step, step_no: 2, symbol: 'btcusdt' },
          { type: 'REDUCE_POSITION', step_no: 1, positionId: 88 },
          { type: 'REDUCE_POSITION', positionId: 89, symbol: 'BTCUSDT' },
        ],
      },
      [['reducePosition', 'setStopLoss']],
    ],
    [
      'a single position instead of a list',
      { ...ADVISED_POSITION, steps: [step] },
      [['setStopLoss']],
    ],
    [
      'a position and its steps in a nested list',
      { positions: [{ items: [ADVISED_POSITION, step] }] },
      [['setStopLoss']],
    ],
    [
      'steps both in and next to their position',
      {
        items: [
          { ...ADVISED_POSITION, items: [{ ...step, step_no: 2 }] },
          { ...step, step_no: 1, positionId: 88 },
        ],
      },
      [['setStopLoss', 'setStopLoss']],
    ],
    [
      'a step of unknown kind, but leaves it out',
      { positions: [{ ...ADVISED_POSITION, steps: [{ type: 'PRAY' }] }] },
      [[]],
    ],
    ['a plan without positions', { positions: [] }, [[]]],
  ])('accepts %s', (_, value, kinds) => expect(kindsIn(value)).toEqual(kinds));

  // A step of unknown kind is left out quietly, but entries that aren't objects make the whole
  // plan unreadable. The expected text is only a part of the error message.
  test.each([{ positions: ['BTC'] }, { positions: 'none' }, { items: [1] }])(
    "throws if a list can't be read: %j",
    (value) => expect(() => readRebalancingPlan(value)).toThrow('an array of'),
  );

  test('accepts other names of the same fields', () => {
    // The leverage loses its X and the profit its thousands separator. In a plan, a `positionType`
    // of 3 is read as isolated, whereas the orders expected above have 2 for an isolated position.
    const received = { leverage_text: '20X', un_realized_amount: '-1,234.5', positionType: 3 };
    const [position] = readRebalancingPlan({ positions: [received] }).positions;
    expect(position).toMatchObject({ leverage: 20, marginMode: 'isolated' });
    expect(position?.profit?.toString()).toBe('-1234.5');
  });

  // The order of precedence is the position's own symbol, then the symbol of the contract with its
  // ID, then that of a step. Contract 7 isn't in the list, so the step's symbol is used. The
  // result is in upper case.
  test.each([
    [{ symbol: 'ethusdt', contractId: 1 }, 'ETHUSDT'],
    [{ symbol: '', contractId: 1 }, 'BTCUSDT'],
    [{ symbol: '', contractId: 7 }, 'SOLUSDT'],
    [{ symbol: '', contractId: null }, 'SOLUSDT'],
  ])('finds the symbol of a position with %j: %s', (position, symbol) => {
    // The step always names another symbol than the contract, so the result shows which source was
    // used.
    const received = plan({ ...step, symbol: 'solusdt' }, position);
    expect(addMissingSymbols(received, [CONTRACT]).positions[0]?.symbol).toBe(symbol);
  });

  test('leaves out positions without steps of the chosen kind', () => {
    // Two positions that differ only in their steps. The second has none, so it must be dropped
    // for either kind.
    const plan = readRebalancingPlan({
      positions: [
        { ...ADVISED_POSITION, steps: [step] },
        { ...ADVISED_POSITION, steps: [] },
      ],
    });
    expect(planOfKind(plan, 'setStopLoss').positions).toHaveLength(1);
    expect(planOfKind(plan, 'addPosition').positions).toEqual([]);
  });
});

// The columns are the number, the text and the expected result. A bare number is rounded and gets
// a level, which differs between 45 and 85. A text that already names a level stays as it is, with
// or without a number.
test.each([
  ['45.4', null, '45% | 可控'],
  [null, '45', '45% | 可控'],
  [null, '85%', '85% | 高风险'],
  [null, '45% | low', '45% | low'],
  [null, 'low', 'low'],
])('formats a new risk with its level (number %j, text %j)', (number, levelText, text) =>
  expect(receivedRiskDisplayOf(number, levelText).text).toBe(text),
);

// The status is compared without regard to case. A response of null has neither a success nor a
// failure, so it gives one general entry that names no contract.
test.each<[string, unknown, object[]]>([
  ['reports success', { status: 'success', failures: [] }, []],
  [
    'names a failure',
    { status: 'PARTIAL', failures: [{ contractId: 1, failedDimension: 'ADD', message: 'No' }] },
    [{ symbol: 'BTCUSDT', dimension: 'ADD', message: 'No' }],
  ],
  ['reports neither success nor a reason', null, [{ symbol: 'Contract --', message: '' }]],
])('finds the failures in a response that %s', (_, data, expected) => {
  // The failure has only the contract ID 1; its symbol BTCUSDT is looked up in the steps that were
  // sent.
  const { sent } = prepare({ type: 'REDUCE_POSITION', reduce_pct: 50 });
  const failures = failedStepsIn(readRebalancingResponse(data), sent);
  expect(failures).toHaveLength(expected.length);
  expect(failures).toMatchObject(expected);
});
