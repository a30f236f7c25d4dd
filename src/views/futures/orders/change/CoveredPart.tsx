import type { Contract } from '@/data/futures/account';
import type { FuturesOrder } from '@/data/futures/orders';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { coinsIn, contractsIn } from '@/lib/futures';
import { useText } from '@/texts';
import { contractFigures } from '../../labels/contractFigures';
import { useJoined, useMayJoinOne } from '../../targets/joining';

interface CoveredPartProps {
  readonly order: FuturesOrder;
  /** In coins, as it was typed. */
  readonly quantity: string;
  readonly contract: Contract;
}

/** Targets for a fixed quantity stay as they are when their order becomes larger or smaller. */
export function CoveredPart({ order, quantity, contract }: CoveredPartProps) {
  const t = useText();
  const { position } = useJoined(order, 'stopLoss');
  const mayJoinOne = useMayJoinOne(order);
  const multiplier = new Decimal(contract.multiplier);
  const ordered = contractsIn(tryParseDecimal(quantity), multiplier);
  const covered = order.otoOrder?.isBatch ? tryParseDecimal(order.otoOrder.volume) : null;
  if (!covered || !ordered?.gt(0) || covered.eq(ordered)) return null;
  const coins = (contracts: Decimal) =>
    `${contractFigures(contract).coins(coinsIn(contracts, multiplier))} ${contract.base}`;
  const isLess = covered.lt(ordered);
  // Nothing else is there that they could close.
  if (!isLess && !position && !mayJoinOne) return null;
  return (
    <p className="text-12 text-warning">
      {t(isLess ? 'trade_targetsCoverLess' : 'trade_targetsCoverMore', {
        part: coins(covered),
        whole: coins(ordered),
      })}
    </p>
  );
}
