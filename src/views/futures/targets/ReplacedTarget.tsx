import type { Contract } from '@/data/futures/account';
import type { TargetKind } from '@/data/futures/orders';
import { tryParseDecimal } from '@/lib/decimal';
import { useText } from '@/texts';
import { contractFigures } from '../labels/contractFigures';
import { type Opening, useJoined } from './joining';

interface ReplacedTargetProps {
  readonly opening: Opening;
  readonly kind: TargetKind;
  readonly contract: Contract;
}

/** Says which target of a position goes when an order comes with one for all of it. */
export function ReplacedTarget({ opening, kind, contract }: ReplacedTargetProps) {
  const t = useText();
  const { replaced } = useJoined(opening, kind);
  if (!replaced) return null;
  const price = contractFigures(contract).price(tryParseDecimal(replaced.triggerPrice));
  const isLong = opening.side === 'BUY';
  return (
    <p className="text-12 text-warning">
      {t('trade_targetReplaced', { side: isLong ? 'long' : 'short', kind, price })}
    </p>
  );
}
