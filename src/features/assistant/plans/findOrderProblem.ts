import {
  type Contract,
  type FuturesMoney,
  type FuturesPosition,
  type FuturesUserConfig,
  holdingOf,
  leverageOf,
  sideOf,
} from '@/data/futures/account';
import { availableToOpen, type FuturesOrderRequest } from '@/data/futures/orders';
import { exceedsAvailableMargin } from '@/lib/assistant';
import { tryParseDecimal } from '@/lib/decimal';

export const INSUFFICIENT_BALANCE_TEXT = 'ai_aiTradingPlanInsufficientContractBalanceTips';

interface Account {
  readonly contract: Contract;
  readonly config: FuturesUserConfig;
  /** Undefined until the positions have loaded. */
  readonly positions: readonly FuturesPosition[] | undefined;
  /** In the contract's margin coin. */
  readonly money: FuturesMoney;
}

/**
 * Returns why the account's positions or balance don't allow an order, as the key of a text, or
 * null.
 */
export function findOrderProblem(request: FuturesOrderRequest, account: Account): string | null {
  const { config, positions } = account;
  const contractPositions = positions?.filter(
    ({ contractId }) => contractId === request.contractId,
  );
  // In one-way mode, an order against an open position first closes that position.
  if (config.positionModel === 'oneWay') {
    if (!contractPositions) return 'ai_positionsUnknown';
    if (contractPositions.some((position) => sideOf(position) !== sideOfRequest(request)))
      return 'ai_planAgainstPosition';
  }
  return contractPositions && exceedsBalance(request, contractPositions, account)
    ? INSUFFICIENT_BALANCE_TEXT
    : null;
}

const sideOfRequest = ({ buy }: FuturesOrderRequest) => (buy ? 'long' : 'short');

/**
 * Returns whether the balance is too low for an order that lowers the leverage. Open positions then
 * need more margin too, and the exchange deducts that first.
 */
function exceedsBalance(
  request: FuturesOrderRequest,
  positions: readonly FuturesPosition[],
  { contract, config, money }: Account,
): boolean {
  const { leverage, price, volume } = request;
  const side = sideOfRequest(request);
  if (leverage >= leverageOf(config, side)) return false;
  const isExceeded = exceedsAvailableMargin({
    value: tryParseDecimal(price)?.times(volume).times(contract.multiplier),
    leverage,
    positions: positions
      .filter((position) => sideOf(position) === side)
      .map((position) => holdingOf(position, contract)),
    // Bonus funds can't pay for this order.
    available: availableToOpen({ funds: null, isBonusExcluded: true, money }),
  });
  // Null if an amount is unknown. Send the order then: the exchange checks the balance too.
  return isExceeded ?? false;
}
