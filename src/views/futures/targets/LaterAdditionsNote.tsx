import type { Contract } from '@/data/futures/account';
import type { NullableDecimal } from '@/lib/futures';
import { useText } from '@/texts';
import { contractsOfPart, type PositionPart } from '../sheets/PositionPart';

interface LaterAdditionsNoteProps {
  readonly part: PositionPart;
  /** Size of the position, in contracts. */
  readonly positionContracts: NullableDecimal;
  readonly contract: Contract;
}

/**
 * Tells the user that a target for a fixed quantity doesn't cover later additions. Only necessary
 * if that quantity is the whole position.
 */
export function LaterAdditionsNote({ part, positionContracts, contract }: LaterAdditionsNoteProps) {
  const t = useText();
  const isAll =
    positionContracts && contractsOfPart(part, positionContracts, contract)?.gte(positionContracts);
  return isAll ? <p className="text-12 text-tertiary">{t('trade_laterNotCovered')}</p> : null;
}
