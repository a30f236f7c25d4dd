import type { Contract } from '@/data/futures/account';
import type { FuturesOrder } from '@/data/futures/orders';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { coinsToContracts, contractsToCoins } from '@/lib/futures';
import { useText } from '@/texts';
import { contractFormatters } from '../../labels/contractFormatters';
import { useIncreasedPosition, useMayIncreasePosition } from '../../targets/increasedPosition';

interface TargetCoverageWarningProps {
  readonly order: FuturesOrder;
  /** Typed quantity, in coins. */
  readonly quantity: string;
  readonly contract: Contract;
}

/** Warns that targets for a fixed quantity don't change with the quantity of their order. */
export function TargetCoverageWarning({ order, quantity, contract }: TargetCoverageWarningProps) {
  const t = useText();
  const { position } = useIncreasedPosition(order, 'stopLoss');
  const mayIncreasePosition = useMayIncreasePosition(order);
  const multiplier = new Decimal(contract.multiplier);
  const orderedContracts = coinsToContracts(tryParseDecimal(quantity), multiplier);
  const coveredContracts = order.otoOrder?.isBatch ? tryParseDecimal(order.otoOrder.volume) : null;
  if (!coveredContracts || !orderedContracts?.gt(0) || coveredContracts.eq(orderedContracts))
    return null;
  const coinsText = (contracts: Decimal) =>
    `${contractFormatters(contract).coins(contractsToCoins(contracts, multiplier))} ${contract.base}`;
  const isLess = coveredContracts.lt(orderedContracts);
  // The targets can close more than the order only if the order adds to an existing
  // position.
  if (!isLess && !position && !mayIncreasePosition) return null;
  return (
    <p className="text-12 text-warning">
      {t(isLess ? 'trade_targetsCoverLess' : 'trade_targetsCoverMore', {
        part: coinsText(coveredContracts),
        whole: coinsText(orderedContracts),
      })}
    </p>
  );
}
