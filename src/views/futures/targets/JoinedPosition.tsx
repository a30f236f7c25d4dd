import { type Contract, holdingOf } from '@/data/futures/account';
import type { FuturesOrder } from '@/data/futures/orders';
import { Decimal, maxDecimal, tryParseDecimal } from '@/lib/decimal';
import { coinsIn, type Figure, type Holding, sumOf, unrealisedProfit } from '@/lib/futures';
import { useText } from '@/texts';
import { contractFigures } from '../labels/contractFigures';
import { useJoined, useMayJoinOne } from './joining';
import { ReplacedTarget } from './ReplacedTarget';
import type { Aimed } from './TargetEntry';
import { TargetNotes } from './TargetNotes';

/** What one target brings that ends all of them. Isolated ones lose no more than their margins. */
export function profitOfAll(holdings: readonly Holding[], price: Figure, isIsolated: boolean) {
  const profit = sumOf(holdings, (holding) => unrealisedProfit(holding, price));
  const margin = isIsolated ? sumOf(holdings, (holding) => holding.margin ?? null) : null;
  return profit && margin ? maxDecimal(profit, margin.neg()) : profit;
}

interface JoinedPositionProps {
  readonly order: FuturesOrder;
  readonly contract: Contract;
  readonly aimed: Aimed;
  readonly triggerPrice: string;
}

/** An order's target for the whole position ends what is there already, too: says how much that is. */
export function JoinedPosition({ order, contract, aimed, triggerPrice }: JoinedPositionProps) {
  const t = useText();
  const { kind, holding, isIsolated } = aimed;
  const { position } = useJoined(order, kind);
  const mayJoinOne = useMayJoinOne(order);
  if (!position) {
    return (
      mayJoinOne && (
        <TargetNotes>
          <p className="text-warning">{t('trade_mayCloseAddedTo')}</p>
        </TargetNotes>
      )
    );
  }
  const figures = contractFigures(contract);
  // What is filled of it stands in the position.
  const filled = coinsIn(tryParseDecimal(order.dealVolume), new Decimal(contract.multiplier));
  const rest = { ...holding, quantity: filled && (holding.quantity?.minus(filled) ?? null) };
  const all = [holdingOf(position, contract), rest];
  const quantity = figures.coins(sumOf(all, (one) => one.quantity ?? null));
  const profit = figures.signedMoney(profitOfAll(all, tryParseDecimal(triggerPrice), isIsolated));
  return (
    <TargetNotes>
      <p className="text-warning">
        {t('trade_closesJoinedPosition', {
          quantity: `${quantity} ${contract.base}`,
          profit: `${profit} ${contract.quote}`,
        })}
      </p>
      <ReplacedTarget opening={order} kind={kind} contract={contract} />
    </TargetNotes>
  );
}
