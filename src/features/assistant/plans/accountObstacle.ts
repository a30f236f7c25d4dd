import {
  type Contract,
  type FuturesMoney,
  type FuturesPosition,
  type FuturesUserConfig,
  holdingOf,
  leverageOf,
  sideOf,
} from '@/data/futures/account';
import { availableFor, type FuturesOrderRequest } from '@/data/futures/orders';
import { exceedsAvailable } from '@/lib/assistant';
import { tryParseDecimal } from '@/lib/decimal';

export const TOO_POOR = 'ai_aiTradingPlanInsufficientContractBalanceTips';

interface Account {
  readonly contract: Contract;
  readonly config: FuturesUserConfig;
  /** Undefined while they aren't known. */
  readonly positions: readonly FuturesPosition[] | undefined;
  /** In the contract's margin coin. */
  readonly money: FuturesMoney;
}

/** Why an order can't leave beside what the account holds already: the text's key, or null. */
export function accountObstacle(request: FuturesOrderRequest, account: Account): string | null {
  const { config, positions } = account;
  const own = positions?.filter(({ contractId }) => contractId === request.contractId);
  // In one-way mode an order against a position closes it before it opens anything.
  if (config.positionModel === 'oneWay') {
    if (!own) return 'ai_positionsUnknown';
    if (own.some((one) => sideOf(one) !== sideFor(request))) return 'ai_planAgainstPosition';
  }
  return own && tiesUpItsMoney(request, own, account) ? TOO_POOR : null;
}

const sideFor = ({ buy }: FuturesOrderRequest) => (buy ? 'long' : 'short');

/** With a lower leverage the positions take more margin, before the order gets any. */
function tiesUpItsMoney(
  request: FuturesOrderRequest,
  positions: readonly FuturesPosition[],
  { contract, config, money }: Account,
): boolean {
  const { leverage, price, volume } = request;
  const side = sideFor(request);
  if (leverage >= leverageOf(config, side)) return false;
  const isTooMuch = exceedsAvailable({
    value: tryParseDecimal(price)?.times(volume).times(contract.multiplier),
    leverage,
    positions: positions
      .filter((one) => sideOf(one) === side)
      .map((one) => holdingOf(one, contract)),
    // No bonus pays for it.
    available: availableFor(null, true, money),
  });
  // Where it isn't known the exchange decides.
  return isTooMuch ?? false;
}
