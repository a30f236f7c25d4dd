import { type Contract, holdingOf } from '@/data/futures/account';
import type { FuturesOrder } from '@/data/futures/orders';
import { Decimal, maxDecimal, tryParseDecimal } from '@/lib/decimal';
import {
  contractsToCoins,
  type Holding,
  type NullableDecimal,
  sumOf,
  unrealisedProfit,
} from '@/lib/futures';
import { useText } from '@/texts';
import { contractFormatters } from '../labels/contractFormatters';
import { useIncreasedPosition, useMayIncreasePosition } from './increasedPosition';
import { ReplacedTargetWarning } from './ReplacedTargetWarning';
import type { TargetScope } from './TargetEntry';
import { TargetNotes } from './TargetNotes';

/**
 * Returns the total profit if a target closes all `holdings` at this price. Isolated positions
 * can't lose more than their margins.
 */
export function totalTargetProfit(
  holdings: readonly Holding[],
  price: NullableDecimal,
  isIsolated: boolean,
) {
  const profit = sumOf(holdings, (holding) => unrealisedProfit(holding, price));
  const margin = isIsolated ? sumOf(holdings, (holding) => holding.margin ?? null) : null;
  return profit && margin ? maxDecimal(profit, margin.neg()) : profit;
}

interface IncreasedPositionWarningProps {
  readonly order: FuturesOrder;
  readonly contract: Contract;
  readonly scope: TargetScope;
  readonly triggerPrice: string;
}

/**
 * Warns that an order's target for the whole position also closes the position that the order adds
 * to. Shows the total quantity and profit.
 */
export function IncreasedPositionWarning({
  order,
  contract,
  scope,
  triggerPrice,
}: IncreasedPositionWarningProps) {
  const t = useText();
  const { kind, holding, isIsolated } = scope;
  const { position } = useIncreasedPosition(order, kind);
  const mayIncreasePosition = useMayIncreasePosition(order);
  if (!position) {
    return (
      mayIncreasePosition && (
        <TargetNotes>
          <p className="text-warning">{t('trade_mayCloseAddedTo')}</p>
        </TargetNotes>
      )
    );
  }
  const format = contractFormatters(contract);
  // The filled part of the order already belongs to the position.
  const filled = contractsToCoins(
    tryParseDecimal(order.dealVolume),
    new Decimal(contract.multiplier),
  );
  const unfilled = { ...holding, quantity: filled && (holding.quantity?.minus(filled) ?? null) };
  const holdings = [holdingOf(position, contract), unfilled];
  const quantityText = format.coins(sumOf(holdings, ({ quantity }) => quantity ?? null));
  const profitText = format.signedMoney(
    totalTargetProfit(holdings, tryParseDecimal(triggerPrice), isIsolated),
  );
  return (
    <TargetNotes>
      <p className="text-warning">
        {t('trade_closesJoinedPosition', {
          quantity: `${quantityText} ${contract.base}`,
          profit: `${profitText} ${contract.quote}`,
        })}
      </p>
      <ReplacedTargetWarning order={order} kind={kind} contract={contract} />
    </TargetNotes>
  );
}
