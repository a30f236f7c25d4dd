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
import { useJoinedPosition, useMayJoinPosition } from './joinedPosition';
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

interface JoinedPositionProps {
  readonly order: FuturesOrder;
  readonly contract: Contract;
  readonly aimed: TargetScope;
  readonly triggerPrice: string;
}

/**
 * Warns that an order's target for the whole position also closes the position that the order adds
 * to. Shows the total quantity and profit.
 */
export function JoinedPositionWarning({
  order,
  contract,
  aimed,
  triggerPrice,
}: JoinedPositionProps) {
  const t = useText();
  const { kind, holding, isIsolated } = aimed;
  const { position } = useJoinedPosition(order, kind);
  const mayJoinOne = useMayJoinPosition(order);
  if (!position) {
    return (
      mayJoinOne && (
        <TargetNotes>
          <p className="text-warning">{t('trade_mayCloseAddedTo')}</p>
        </TargetNotes>
      )
    );
  }
  const figures = contractFormatters(contract);
  // The filled part of the order already belongs to the position.
  const filled = contractsToCoins(
    tryParseDecimal(order.dealVolume),
    new Decimal(contract.multiplier),
  );
  const rest = { ...holding, quantity: filled && (holding.quantity?.minus(filled) ?? null) };
  const all = [holdingOf(position, contract), rest];
  const quantity = figures.coins(sumOf(all, (one) => one.quantity ?? null));
  const profit = figures.signedMoney(
    totalTargetProfit(all, tryParseDecimal(triggerPrice), isIsolated),
  );
  return (
    <TargetNotes>
      <p className="text-warning">
        {t('trade_closesJoinedPosition', {
          quantity: `${quantity} ${contract.base}`,
          profit: `${profit} ${contract.quote}`,
        })}
      </p>
      <ReplacedTargetWarning opening={order} kind={kind} contract={contract} />
    </TargetNotes>
  );
}
